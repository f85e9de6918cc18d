/** What a phone needs to receive messages from outside. */
interface PushMessages {
  /** By which this phone can be reached. Rejects in a build that knows no sender. */
  getToken(): Promise<string>;
  /** What is sent to the token of before no longer comes. Needs a network. */
  giveUpToken(): Promise<void>;
  onToken(listener: (token: string) => void): () => void;
  /** Only Android phones follow topics by themselves; for others the sender has to look up what was chosen. */
  setTopic(topic: string, isWanted: boolean): Promise<void>;
  /** The work gets each message that comes while the student isn't in the app. Call it as soon as the app's code runs. */
  setBackgroundHandler(work: (message: unknown) => Promise<void>): void;
}

/** A browser receives none. */
export const pushMessages: PushMessages = {
  getToken: () => Promise.reject(new Error('A browser receives no messages.')),
  giveUpToken: async () => {},
  onToken: () => () => {},
  setTopic: async () => {},
  setBackgroundHandler: () => {},
};
