/** On a phone the whole app is installed. */
export const registerServiceWorker = () => undefined;
