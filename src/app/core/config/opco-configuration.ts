import { InjectionToken } from '@angular/core';
import { showRarePages } from './rare-pages';

/** The country businesses that a build can be made for. */
export type ConfigurationName =
  | 'QEL'
  | 'VN'
  | 'IT'
  | 'MZUB'
  | 'GR'
  | 'NG'
  | 'KH'
  | 'RE'
  | 'EG'
  | 'HU'
  | 'CZ'
  | 'SA'
  | 'MY'
  | 'RW'
  | 'MM'
  | 'SG'
  | 'NC'
  | 'JM';

export interface OrderStatusStyle {
  key: string;
  bgColor: string;
  icon: string;
  color: string;
}

export const RegistrationFieldType = {
  Email: 0,
  Phone: 1,
  Text: 2,
  Choice: 3,
  Password: 4,
  Language: 5,
} as const;

export interface OutletRegistrationField {
  name: string;
  isRequired: boolean;
  readonly?: boolean;
  type: (typeof RegistrationFieldType)[keyof typeof RegistrationFieldType];
}

/** What differs between the countries and is fixed when the client is built. */
export interface OpcoConfiguration {
  currentConfigurationName: ConfigurationName;
  orderStatuses: readonly OrderStatusStyle[];
  previousOrdersColumn: { desktop: readonly string[]; mobile: readonly string[] };
  availableOutletRegistrationFields: Record<
    'anonymousUserFields' | 'groupAccountFields' | 'salesRepresentativeFields' | 'customerSelfRegistration',
    readonly OutletRegistrationField[]
  >;
  mockReportReasons: readonly string[];
  options: {
    externalValidationTemplate: boolean;
    /** Customers see their account in the navigation, but no promotions. */
    useCustomNav?: boolean;
  };
  /** Sort position by the unit's lower-case code. */
  unitOfMeasureSorting?: Record<string, number>;
  orderSimulation: { orderSimulationPricesAndTaxes: boolean };
  showAccountSummaryPage?: boolean;
  showOrderSuggestionPage?: boolean;
  isSelectableItemInCartDisabled?: boolean;
  customPromoCondition?: boolean;
  layoutSpecific?: boolean;
  /** Target of a footer link; "/" when absent. */
  cheersUrl?: string;
  updateQuantityBaseOnProduct?: boolean;
  isSfmcSdkEnabledInZubApp?: boolean;
  phonePrefix?: string;
}

const white = 'rgb(255, 255, 255)';
const status = (key: string, bgColor: string, icon: string): OrderStatusStyle => ({
  key,
  bgColor,
  icon,
  color: white,
});

const { Email, Phone, Text, Choice, Password, Language } = RegistrationFieldType;
const required = (name: string, type: OutletRegistrationField['type'] = Text): OutletRegistrationField => ({
  name,
  isRequired: true,
  type,
});
const editable = (name: string, type?: OutletRegistrationField['type']) => ({
  ...required(name, type),
  readonly: false,
});

/** Fields with which a signed-in user registers an outlet for somebody else. */
const outletFields = [
  required('OutletExternalId'),
  required('OutletName'),
  required('CustomerType', Choice),
  required('SalesArea'),
  required('Sector'),
  required('Section'),
  required('OutletPhone'),
  required('FirstName'),
  required('LastName'),
  required('AddressLine1'),
  required('SalesRepresentativeEmail', Email),
];

export const opcoConfiguration: OpcoConfiguration = {
  currentConfigurationName: BUILD_CONFIGURATION,
  orderStatuses: [
    status('saved', 'rgb(254, 204, 2)', 'saved-icon'),
    status('cancelled', '#880005', 'cancelled-icon'),
    status('blocked', 'rgb(236, 28, 36)', 'cancelled-icon'),
    status('sent-to-distributor', 'rgb(0, 0, 0)', 'placed-icon'),
    status('new-order', 'rgb(0, 0, 0)', 'placed-icon'),
    status('delivered', 'rgb(12, 71, 157)', 'delivered-icon'),
    status('pending', 'rgb(141, 141, 141)', 'pending-icon'),
    status('received', 'rgb(141, 141, 141)', 'pending-icon'),
    status('on-the-way', 'rgb(248, 185, 102)', 'on-the-way-icon'),
    status('delayed', 'rgb(0, 166, 81)', 'confirmed-icon'),
    status('confirmed', 'rgb(0, 165, 81)', 'confirmed-icon'),
    status('confirmed-delivery', 'rgb(0, 165, 81)', 'confirmed-icon'),
    status('sent-to-customer', 'rgb(240, 90, 34)', 'pending-icon'),
  ],
  previousOrdersColumn: {
    desktop: ['status', 'date', 'items', 'total', 'payment', 'estimatedDeliveryDate'],
    mobile: ['status', 'date', 'total', 'payment', 'estimatedDeliveryDate'],
  },
  availableOutletRegistrationFields: {
    anonymousUserFields: [
      required('OutletName'),
      required('OutletEmail', Email),
      required('OutletPhone', Phone),
      required('AddressLine1'),
      required('Tin'),
      required('OutletExternalId'),
    ],
    groupAccountFields: outletFields,
    salesRepresentativeFields: outletFields,
    customerSelfRegistration: [
      editable('ExternalOutletId'),
      { ...required('OutletName'), readonly: true },
      editable('ContactFirstName'),
      editable('ContactLastName'),
      editable('PhoneNumber', Phone),
      { ...editable('Email'), isRequired: false },
      editable('Username'),
      editable('Password', Password),
      editable('ConfirmPassword', Password),
      { ...required('UserLanguage', Language), readonly: true },
    ],
  },
  mockReportReasons: [
    'damaged',
    'aged-or-expired-product',
    'incorrect-quantity',
    'other',
    'missing-product',
    'incorrect-product',
    'faulty-product',
  ],
  options: { externalValidationTemplate: false },
  unitOfMeasureSorting: {
    cs: 1,
    case: 1,
    p12: 1,
    pac: 1,
    crt: 1,
    keg: 1,
    brl: 1,
    bot: 1,
    lay: 2,
    pal: 3,
  },
  orderSimulation: { orderSimulationPricesAndTaxes: false },
  showAccountSummaryPage: showRarePages,
  showOrderSuggestionPage: showRarePages,
  phonePrefix: BUILD_CONFIGURATION === 'VN' ? '+84' : undefined,
};

/** Tests provide another configuration here; a visitor can never switch it. */
export const OPCO_CONFIGURATION = new InjectionToken<OpcoConfiguration>('country configuration', {
  factory: () => opcoConfiguration,
});
