/** The form of a text that holds the records of everybody who uses the device: `user:` or `guest:` and an id name each. */
export interface RecordsByOwner<Records = unknown, Reading = unknown> {
  readonly schemaVersion: 1;
  readonly owners: Readonly<Record<string, Records>>;
  /** Of accounts: how far the records have been compared with the cloud's own. */
  readonly cloud?: Readonly<Record<string, Reading>>;
}

/** Undefined for what isn't such a text. */
export function parseRecordsByOwner<Records, Reading>(
  text: string | null,
): RecordsByOwner<Records, Reading> | undefined {
  const parsed = parse(text);
  return parsed?.schemaVersion === 1 && parsed.owners ? parsed : undefined;
}

export const isOfLaterForm = (text: string | null) => parse(text)?.schemaVersion > 1;

function parse(text: string | null) {
  if (!text?.includes('"schemaVersion"')) return undefined; // Long texts of another kind needn't be parsed.
  try {
    return JSON.parse(text);
  } catch {
    return undefined; // Whoever wants to write over it sets it aside.
  }
}

/** Null when none of them has anything. */
export function textOfOwners(text: string | null, isWanted: (owner: string) => boolean): string | null {
  const document = parseRecordsByOwner(text);
  const wanted = (entries: object = {}) =>
    Object.fromEntries(Object.entries(entries).filter(([owner]) => isWanted(owner)));
  const [owners, cloud] = [wanted(document?.owners), wanted(document?.cloud)];
  const isEmpty = Object.keys({ ...owners, ...cloud }).length === 0;
  return isEmpty ? null : JSON.stringify({ ...document, owners, cloud });
}
