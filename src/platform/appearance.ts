/** Scroll bars and fields of the browser follow the app's scheme. */
export function overrideAppearance(preference: 'light' | 'dark' | 'system') {
  document.documentElement.style.colorScheme = preference === 'system' ? 'light dark' : preference;
}
