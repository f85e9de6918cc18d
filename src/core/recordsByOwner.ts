/** A stored text with the records of everybody who uses the device. Owners are named `user:` or `guest:` and an id. */
export interface RecordsByOwner<Records = unknown, Reading = unknown> {
  readonly schemaVersion: 1;
  readonly owners: Readonly<Record<string, Records>>;
  /** For accounts: how far their records have been compared with those in the cloud. */
  readonly cloud?: Readonly<Record<string, Reading>>;
}

/** Returns undefined for a text of another kind. */
export function parseRecordsByOwner<Records, Reading>(
  text: string | null,
): RecordsByOwner<Records, Reading> | undefined {
  const parsed = parse(text);
  return parsed?.schemaVersion === 1 && parsed.owners ? parsed : undefined;
}

export const hasNewerSchema = (text: string | null) => parse(text)?.schemaVersion > 1;

function parse(text: string | null) {
  if (!text?.includes('"schemaVersion"')) return undefined; // Long texts of another kind need no parsing.
  try {
    return JSON.parse(text);
  } catch {
    return undefined; // Whoever replaces such a text first copies it to another key.
  }
}

/** The text with the wanted owners only; null if they have no records. */
export function textOfOwners(text: string | null, isWanted: (owner: string) => boolean): string | null {
  const document = parseRecordsByOwner(text);
  const wanted = (entries: object = {}) =>
    Object.fromEntries(Object.entries(entries).filter(([owner]) => isWanted(owner)));
  const [owners, cloud] = [wanted(document?.owners), wanted(document?.cloud)];
  const isEmpty = Object.keys({ ...owners, ...cloud }).length === 0;
  return isEmpty ? null : JSON.stringify({ ...document, owners, cloud });
}
