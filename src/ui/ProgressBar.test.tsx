import { render, screen } from '@testing-library/react-native';
import { ProgressBar } from './ProgressBar';

test.each([
  ['fractions', { value: 2.5, max: 7.5 }, 'Progreso: 33%', { min: 0, max: 8, now: 3 }],
  ['a value above its maximum', { value: 150, label: 'Álgebra' }, 'Álgebra: 100%', { min: 0, max: 100, now: 150 }],
  ['a maximum of 0', { value: 0, max: 0 }, 'Progreso: 0%', { min: 0, max: 1, now: 0 }],
])(
  'a progress bar with %s gives screen readers whole numbers, since phones throw on fractions',
  async (_name, props, label, value) => {
    await render(<ProgressBar {...props} />);
    expect(screen.getByRole('progressbar', { name: label, value })).toBeTruthy();
  },
);
