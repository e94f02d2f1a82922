/** A subject in the user's language: what the form offers and what it sends back. */
export type FeedbackTopic = string;

export interface FeedbackMessage {
  topic: FeedbackTopic;
  message: string | null;
  /** The user asks for the account to be deleted. */
  deleteAccount: boolean;
}
