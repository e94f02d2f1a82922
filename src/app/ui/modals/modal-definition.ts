import { InjectionToken, Type } from '@angular/core';
import type { ModalId } from './modal-id';

/** Options of the frame (kav-modal) around a dialog. */
export interface ModalFrameOptions {
  /** When false, only the content can close the dialog. */
  closable?: boolean;
  closeIconHidden?: boolean;
  isFullscreen?: boolean;
  isBottomSheet?: boolean;
  modalTransition?: boolean;
  /** "wide" gives lists and details more room. */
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

/** A dialog that the global host can show. Its code loads when it is first opened. */
export interface ModalDefinition<Data = never> {
  load: () => Promise<Type<unknown>>;
  frame?: ModalFrameOptions | ((data: Data) => ModalFrameOptions);
  /** The content's inputs, made from the data that the opener gave. */
  inputs?: (data: Data) => Record<string, unknown>;
}

export type ModalDefinitions = Partial<Record<ModalId, ModalDefinition>>;

/** All dialogs of the client, gathered from the areas by the root. */
export const MODAL_DEFINITIONS = new InjectionToken<ModalDefinitions>('modal definitions');
