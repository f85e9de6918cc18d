/** What the browser's tab is called. */
export function showPageTitle(title?: string) {
  document.title = title ? `${title} · Quillora` : 'Quillora';
}

let hadFocus = false;
document.addEventListener('focusin', () => {
  hadFocus = true;
});

/** What the student used has gone: her next key would begin at the top of the page. */
export const hasLostFocus = () => hadFocus && document.activeElement === document.body;
