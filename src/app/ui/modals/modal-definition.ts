import { InjectionToken, InputSignalWithTransform, Type } from '@angular/core';
import type { ModalId } from './modal-id';
import type { ModalData, ModalTypes, QuestionTexts } from './modal-types';

/** Options of the frame (kav-modal) around a dialog. */
export interface ModalFrameOptions {
  /** When false, only the content can close the dialog. */
  closable?: boolean;
  closeIconHidden?: boolean;
  /** Name of the content's element, where scripts from outside know it by another one than the content has. */
  element?: string;
  isFullscreen?: boolean;
  isBottomSheet?: boolean;
  modalTransition?: boolean;
  /** What is agreed to cannot be taken back: on phones, a second tap by mistake finds the other answer. */
  isRisky?: boolean;
  /** "wide" gives lists and details more room, "tall" keeps the foot at that of the window. */
  modifier?: string;
  noBackgroundClose?: boolean;
  /** Key of the dialog's name for screen readers, where its content has no heading. */
  title?: string;
}

/** A content that does something of its own when the user closes the dialog by icon, Escape or a click beside it. */
export interface ClosingContent {
  /** In place of closing the entry. */
  closeRequested(): void;
}

/** A dialog that the global host can show. `modal` makes one. */
export interface ModalDefinition<Data> {
  readonly load: () => Promise<Type<unknown>>;
  readonly frame: (data: Data) => ModalFrameOptions;
  readonly inputs: (data: Data, id: ModalId) => object;
}

export type ModalDefinitions = { readonly [Id in keyof ModalTypes]?: ModalDefinition<ModalData<Id>> };

type InputValue<Member> = Member extends InputSignalWithTransform<infer _, infer Value> ? Value : never;

type InputsOf<Content> = {
  [Name in keyof Content as [InputValue<Content[Name]>] extends [never] ? never : Name]: InputValue<
    Content[Name]
  >;
};

interface ModalOptions<Data> {
  frame?: ModalFrameOptions | ((data: Data) => ModalFrameOptions);
}

/**
 * Defines a dialog by its content, whose code loads when the dialog is first opened.
 * `inputs` makes every input of the content from the data that the opener gave.
 */
export function modal<Content, Data>(
  load: () => Promise<Type<Content>>,
  options: ModalOptions<Data> & { inputs: (data: Data, id: ModalId) => InputsOf<Content> },
): ModalDefinition<Data>;
export function modal<Content>(
  load: () => Promise<Type<Content>> &
    (keyof InputsOf<Content> extends never ? unknown : 'The content has inputs'),
  options?: ModalOptions<null>,
): ModalDefinition<null>;
export function modal<Data>(
  load: () => Promise<Type<unknown>>,
  {
    frame = {},
    inputs = () => ({}),
  }: ModalOptions<Data> & { inputs?: (data: Data, id: ModalId) => object } = {},
): ModalDefinition<Data> {
  return { load, inputs, frame: typeof frame === 'function' ? frame : () => frame };
}

/**
 * Defines a dialog that only asks or tells, where it has an id of its own: several places open it, or scripts from
 * outside know it. Any other question is asked with `ModalId.confirmationModelCommon`. All answer `isAgreed`.
 */
export function question<Data = null>(
  texts: QuestionTexts | ((data: Data) => QuestionTexts),
): ModalDefinition<Data> {
  const textsFor = typeof texts === 'function' ? texts : () => texts;
  return modal(() => import('./question/question-modal').then((m) => m.QuestionModal), {
    frame: (data: Data) => {
      const { element, isRisky } = textsFor(data);
      return { element, isRisky };
    },
    inputs: (data: Data, id) => ({ id, texts: textsFor(data) }),
  });
}

/** All dialogs of the client, gathered from the areas by the root. */
export const MODAL_DEFINITIONS = new InjectionToken<ModalDefinitions>('modal definitions');
