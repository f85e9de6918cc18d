const ids = new Map<string, string>();

/** What a screen reader adds after the name of a control. In a browser that has to be the text of another element. */
export const spokenHint = (hint: string | undefined): object => (hint ? { 'aria-describedby': elementFor(hint) } : {});

/** One for each text, for good: hints are few, and many controls share them. */
function elementFor(hint: string) {
  const known = ids.get(hint);
  if (known) return known;
  const element = document.createElement('span');
  element.id = `hint-${ids.size}`;
  element.hidden = true;
  element.ariaLabel = hint; // Not its text: a search in the page would find that.
  document.body.append(element);
  ids.set(hint, element.id);
  return element.id;
}
