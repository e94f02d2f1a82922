import { ModalDefinitions } from '#app/ui/modals/modal-definition';

export const profileModals: ModalDefinitions = {};
