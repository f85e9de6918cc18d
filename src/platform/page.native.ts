export const showPageTitle = (_title?: string) => {};
export const hasLostFocus = () => false;
