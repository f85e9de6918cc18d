/** Something that comes once: to be waited for, asked about and told. */
export function aMoment() {
  let isPast = false;
  let settle = () => {};
  const coming = new Promise<void>((done) => {
    settle = done;
  });
  return {
    isPast: () => isPast,
    when: () => coming,
    hasCome: () => {
      isPast = true;
      settle();
    },
  };
}
