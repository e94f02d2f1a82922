import { ModalDefinitions } from '#app/ui/modals/modal-definition';

export const catalogModals: ModalDefinitions = {};
