/** What a type counts on. */
export interface Shape {
  texts?: string[];
  lists?: string[];
  records?: string[];
  /** Where null is a value of its own, or counts as a number. */
  nulls?: string[];
  /** The types of its fields, or of what stands in their lists. */
  parts?: Record<string, () => Shape>;
}

/** The replies of a client, as if they were the fields of one record. */
export interface Replies extends Shape {
  /** Names of the replies that say by themselves whether the server has done what it was asked. */
  verdicts?: string[];
}

type Fields = Record<string, unknown>;
const plain: Shape = {};

/**
 * The server writes null for what is empty, or leaves it out. Screens count on their types: lists, texts and
 * records that must be there are filled in, and any other null is as good as absent.
 */
function complete(content: unknown, shape = plain): unknown {
  if (Array.isArray(content)) {
    return content.filter((item) => item !== null).map((item) => complete(item, shape));
  }
  if (typeof content !== 'object' || !content) return content;
  // Most are right as they are. To copy them one by one takes a phone seconds for a hundred orders.
  const fields: Fields = { ...content };
  for (const name in fields) {
    const value = fields[name];
    if (typeof value !== 'object') continue;
    if (value) fields[name] = complete(value, shape.parts?.[name]?.());
    else if (!shape.nulls?.includes(name)) fields[name] = undefined;
  }
  for (const name of shape.texts ?? []) fields[name] ??= '';
  for (const name of shape.lists ?? []) fields[name] ??= [];
  for (const name of shape.records ?? []) fields[name] ??= complete({}, shape.parts?.[name]?.());
  return fields;
}

/** Files may come as "application/json-patch+json", for which the client asks. */
const refusalLabel = /^application\/(problem\+)?json\s*(;|$)/;

/** The server also refuses with the status of a success. Who asked would take that for one, for his list or his file. */
export function isRefusal(reply: unknown, name: string, { lists, verdicts }: Replies = plain): boolean {
  if (reply instanceof Blob) return refusalLabel.test(reply.type);
  // Where a text is awaited, nobody has read the record.
  if (typeof reply === 'string') return /^\s*\{.*"succeeded"\s*:\s*false/s.test(reply);
  if (typeof reply !== 'object' || !reply || Array.isArray(reply)) return false;
  if (lists?.includes(name)) return true;
  return (reply as Fields)['succeeded'] === false && !verdicts?.includes(name);
}

export function completeReply(reply: unknown, name: string, replies: Replies = plain): unknown {
  // What is exported comes as a file.
  if (reply instanceof Blob) return reply;
  return complete(reply, replies.parts?.[name]?.()) ?? (replies.lists?.includes(name) ? [] : reply);
}
