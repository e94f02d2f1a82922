import type { ModalId } from './modal-id';

/** What whoever opens a dialog hands to it, and what the dialog answers when it closes. */
export interface ModalType<Data = null, Answer = null> {
  data: Data;
  answer: Answer;
}

/** Translation keys. */
export interface CommonQuestionTexts {
  title: string;
  content: string;
  cancel?: string;
  confirm?: string;
  /** See `ModalFrameOptions`. */
  isRisky?: boolean;
  /** What the content's places are filled with. */
  values?: Record<string, unknown>;
}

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
  /** Any question with two answers. */
  [ModalId.confirmationModelCommon]: ModalType<CommonQuestionTexts, { isAgreed: boolean }>;
  [ModalId.confirmationModal]: ModalType<null, { closeWithSave: boolean }>;
  [ModalId.transitionConfirmation]: ModalType<null, { transitionWithSave: boolean }>;
  [ModalId.updatePriceModal]: ModalType;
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
