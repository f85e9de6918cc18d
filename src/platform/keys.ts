const STEPS: Record<string, number> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };

/** Browsers handle Space and arrow keys only on their own radios, checkboxes and switches: this does it for ours. */
function answerKey(event: KeyboardEvent) {
  const control = event.target as HTMLElement;
  const role = control.getAttribute('role') ?? '';
  if (event.key === ' ' && ['radio', 'checkbox', 'switch'].includes(role)) {
    event.preventDefault();
    if (!event.repeat) control.click();
  }
  const step = STEPS[event.key];
  const group = role === 'radio' && step !== undefined && control.closest('[role=radiogroup]');
  if (!group) return;
  event.preventDefault();
  const radios = [...group.querySelectorAll<HTMLElement>('[role=radio]:not([aria-disabled=true])')];
  const next = radios[(radios.indexOf(control) + step + radios.length) % radios.length];
  next?.focus();
  next?.click();
}

export function answerKeys() {
  document.addEventListener('keydown', answerKey);
  return () => document.removeEventListener('keydown', answerKey);
}
