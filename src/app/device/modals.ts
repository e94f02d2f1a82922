/*
 * Gives this area an empty set of modal definitions.
 */
import { ModalDefinitions } from '#app/ui/modals/modal-definition';

export const deviceModals: ModalDefinitions = {};
