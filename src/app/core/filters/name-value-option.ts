/** An option of a filter: the text shown, and what the page compares and sends. */
export interface NameValueOption<Value = string> {
  name: string;
  value: Value;
}
