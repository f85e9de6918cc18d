import { legalTexts } from './legalTexts';

const deletionAddress = 'https://quillora.cl/account/delete';
const without = { hasAccounts: false, hasTelemetry: false, isIos: false, deletionAddress };
const textOf = (facts: Parameters<typeof legalTexts>[0]) => JSON.stringify(legalTexts(facts));

test('the texts claim nothing that a build does not have', () => {
  expect(textOf(without)).not.toMatch(
    /Firebase|correo|contraseña|sincroniz|avisos|report|undefined|Responde por|escribe a|account/,
  );
  expect(textOf(without)).toContain('no envía métricas de uso ni diagnósticos');
  const whole = {
    ...without,
    hasAccounts: true,
    hasTelemetry: true,
    dataController: 'Ana Rojas',
    supportAddress: 'a@quillora.cl',
  };
  expect(textOf({ ...whole, isIos: true })).toContain('Las métricas de uso');
  expect(textOf({ ...whole, isIos: false })).toMatch(/No medimos .*account\/delete.*Ana Rojas.*a@quillora\.cl/);
});
