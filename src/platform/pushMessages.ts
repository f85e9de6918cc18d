/** Push messages, on phones only. */
interface PushMessages {
  /** The address of this phone for push messages. Rejects in a build without a push service. */
  getToken(): Promise<string>;
  /** Messages sent to the present token no longer arrive after this. Needs a network. */
  revokeToken(): Promise<void>;
  onToken(listener: (token: string) => void): () => void;
  /** Follows a topic, on Android only. For iPhones the sender looks up in the cloud what the student wants. */
  setTopic(topic: string, isWanted: boolean): Promise<void>;
  /** `work` gets each message that arrives while the app isn't in use. Call it as soon as the app's code runs. */
  setBackgroundHandler(work: (message: unknown) => Promise<void>): void;
}

/** Browsers receive no push messages. */
export const pushMessages: PushMessages = {
  getToken: () => Promise.reject(new Error('A browser receives no messages.')),
  revokeToken: async () => {},
  onToken: () => () => {},
  setTopic: async () => {},
  setBackgroundHandler: () => {},
};
