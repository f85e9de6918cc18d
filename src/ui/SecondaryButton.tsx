import { PrimaryButton, type PrimaryButtonProps } from './PrimaryButton';

export const SecondaryButton = ({ variant = 'outline', ...button }: PrimaryButtonProps) => (
  <PrimaryButton {...button} variant={variant} />
);
