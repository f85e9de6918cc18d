import type { Page } from 'playwright-core';
import equations from '../src/content/questions/m1/m1-algebra-ecuaciones-001';
import { guest, seedDevice } from './deviceStorage';
import { openPhone } from './student';

const questions = equations.questions.slice(0, 10);
const questionIds = questions.map(({ id }) => id);
const rightAnswers = questions.map(({ alternatives, correctAlternativeId }) =>
  alternatives.findIndex(({ id }) => id === correctAlternativeId),
);

/** A practice that has just been created, as its launcher leaves it on the device and in the tab. */
async function openPractice(page: Page, changes: object = {}) {
  const time = '2026-03-01T12:00:00.000Z';
  const session = { id: 's', subjectId: 'm1', topic: 'Álgebra', questionIds, status: 'active' };
  const sessions = { s: { ...session, createdAt: time, updatedAt: time, ...changes } };
  await page.goto('/');
  await seedDevice(page, { ...guest, 'quillora-practice-sessions-v1': { state: { sessions } } });
  await page.goto('/');
  await page.getByRole('tab').first().waitFor();
  await page.evaluate(
    (params) => {
      const { place, trail } = history.state;
      const routes = [...place.routes, { key: 'practice', name: 'QuestionSession', params }];
      history.pushState({ place: { ...place, routes, index: 1 }, trail: [...trail, trail.at(-1) + 1] }, '');
    },
    { sessionId: 's', subjectId: 'm1', topic: 'Álgebra', questionIds, questionCount: questionIds.length },
  );
  await page.reload();
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap();
const see = (page: Page, text: string) => page.getByText(text, { exact: true }).waitFor();

async function answer(page: Page, number: number, isRight: boolean) {
  const right = rightAnswers[number - 1] as number;
  await see(page, `${number} de 10`);
  await page
    .getByRole('radio')
    .nth(isRight ? right : (right + 1) % 4)
    .tap();
  await press(page, 'Responder');
  const correction = `Respuesta incorrecta. La correcta es la alternativa ${'ABCD'[right]}.`;
  await see(page, isRight ? 'Respuesta correcta.' : correction);
  await press(page, number < 10 ? 'Siguiente pregunta' : 'Ver resultado');
}

test('ten questions without a network: right, wrong and skipped, a reload in the middle, and the mistakes once more', async () => {
  const phone = await openPhone();
  const page = await phone.newPage();
  await openPractice(page);
  await page.evaluate(() => navigator.serviceWorker.ready);
  await phone.setOffline(true);

  await answer(page, 1, true);
  await answer(page, 2, false);
  await press(page, 'Mostrar pista');
  await see(page, questions[2]?.hint as string);
  await page.getByRole('button', { name: 'Marcar pregunta' }).last().tap();
  await press(page, 'Saltar pregunta');
  await press(page, 'Avanzar');
  await answer(page, 4, true);

  await see(page, '5 de 10');
  await page.reload();
  for (const number of [5, 6, 7, 8, 9]) await answer(page, number, number !== 7);
  await answer(page, 10, true);
  await see(page, 'Sin responder: 3. ¿Quieres volver a responderlas antes de ver tu resultado?');
  await press(page, 'Ir a responderlas');
  await page.getByRole('button', { name: 'Quitar marca' }).first().waitFor();
  await answer(page, 3, false);
  for (let number = 4; number < 10; number += 1) await press(page, 'Siguiente pregunta');
  await press(page, 'Ver resultado');

  await see(page, '7/10');
  await see(page, '730');
  await page.reload();
  await see(page, '7/10');
  await page.getByRole('button', { name: 'Practicar nuevamente mis errores' }).tap();
  await see(page, '1 de 3');
  await see(page, questions[1]?.prompt as string);
  await page.goBack();
  await page.getByRole('tab').first().waitFor();
});

test('who is still asked whether to leave when the time runs out stays with the result', async () => {
  const phone = await openPhone();
  const page = await phone.newPage();
  await openPractice(page, { settings: { timing: 'timed' }, remainingSeconds: 3 });
  await press(page, 'Salir');
  await page.getByText('SESIÓN COMPLETADA').waitFor();
  await page.getByRole('dialog').getByRole('button', { name: 'Salir' }).tap();
  await see(page, '0/0');
  await see(page, 'No respondiste ninguna pregunta. Revisa cómo se resuelve cada una.');
  await press(page, 'Volver al inicio');
  await page.getByRole('tab').first().waitFor();
});
