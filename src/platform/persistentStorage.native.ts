/** Phones don't clear an app's data by themselves. */
export async function requestPersistentStorage() {}
