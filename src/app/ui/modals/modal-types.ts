import type { ModalFrameOptions } from './modal-definition';
import type { ModalId } from './modal-id';

/** What whoever opens a dialog hands to it, and what the dialog answers when it closes. */
export interface ModalType<Data = null, Answer = null> {
  data: Data;
  answer: Answer;
}

/** What a dialog asks or tells; see `question`. The texts are translation keys. */
export interface QuestionTexts extends Pick<ModalFrameOptions, 'element' | 'isRisky'> {
  title: string;
  content: string;
  /** Null where it only tells. */
  cancel?: string | null;
  confirm?: string;
  /** What the content's places are filled with. */
  values?: Record<string, unknown>;
  /** Reports count the clicks under this name. */
  pageName?: string;
}

/** A dialog that `question` defines. Without an answer, its user has closed it. */
export type QuestionType<Data = null> = ModalType<Data, { isAgreed: boolean }>;

/**
 * Every dialog of the global host. Each area declares its own beside their definitions in `modals.ts`:
 *
 *     declare module '#app/ui/modals/modal-types' {
 *       interface ModalTypes {
 *         [ModalId.unavailableInOffline]: ModalType<{ itemUrl: string }>;
 *       }
 *     }
 */
export interface ModalTypes {
  /** Whatever there is to ask or tell, without a definition of its own. */
  [ModalId.confirmationModelCommon]: QuestionType<QuestionTexts>;
  /** Before a dialog with unsaved changes is closed. */
  [ModalId.confirmationModal]: QuestionType;
  /** Before a page with unsaved changes is left. */
  [ModalId.transitionConfirmation]: QuestionType;
  [ModalId.updatePriceModal]: QuestionType;
}

/**
 * The root says here that it knows all areas: then nobody can open a dialog that none of them has. The compiler of a
 * single unit test sees neither the root nor the areas that the test leaves out.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface ModalScope {}

// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Undeclared = ModalScope extends { isComplete: true } ? ModalType<never, never> : ModalType<any, any>;

type TypeOf<Id extends ModalId> = Id extends keyof ModalTypes ? ModalTypes[Id] : Undeclared;

export type ModalData<Id extends ModalId> = TypeOf<Id>['data'];
export type ModalAnswer<Id extends ModalId> = TypeOf<Id>['answer'];

/** The dialogs that open without data. */
export type PlainModalId = { [Id in ModalId]: null extends ModalData<Id> ? Id : never }[ModalId];
