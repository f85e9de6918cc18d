/** A device that refuses a write may accept it a moment later. */
export async function patiently(write: () => Promise<void>, pauses = [100, 500, 2_000]) {
  const [pause, ...later] = pauses;
  try {
    await write();
  } catch (error) {
    if (pause === undefined) throw error;
    await new Promise((done) => setTimeout(done, pause));
    await patiently(write, later);
  }
}
