/*
 * Describes the fields that each kind of registration can ask for and picks the set for a country.
 * The lists are plain data: a name, whether it is required, and a type by which the form selects
 * validators, starting values and the way a value is cleaned. Field names double as control names
 * and as the ends of translation keys, so renaming one reaches further than its list.
 */
import type { ConfigurationName } from '#app/core/config/configuration-names';
import { rulesIn } from '#app/core/country/country-rules';
import { latinDigits } from '#app/core/text/string-helpers';

/**
 * A constant object in place of an enum; the type of a field is the union of its values.
 */
export const FieldType = {
  Email: 0,
  Phone: 1,
  Text: 2,
  Choice: 3,
  Password: 4,
  Language: 5,
} as const;

export interface OutletField {
  name: string;
  isRequired: boolean;
  /**
   * Set only in the list for customers who register themselves; elsewhere it stays undefined.
   */
  readonly?: boolean;
  type: (typeof FieldType)[keyof typeof FieldType];
}

/** The translation keys of the captions, by field. */
export const captionsOf = (fields: readonly OutletField[]): Record<string, string> =>
  Object.fromEntries(fields.map(({ name }) => [name, `account.self-registration.fields.${name}`]));

const { Email, Phone, Text, Choice, Password, Language } = FieldType;
/**
 * Text is the default, so only fields that need other treatment name a type.
 */
const required = (name: string, type: OutletField['type'] = Text): OutletField => ({
  name,
  isRequired: true,
  type,
});
/**
 * Required as well, unless the list overrides it, as it does for Email. A type left out arrives as
 * undefined and so becomes Text; Email in that list is therefore a text field, and the form
 * recognises it by its name.
 */
const editable = (name: string, type?: OutletField['type']) => ({ ...required(name, type), readonly: false });

/** With these a signed-in user registers an outlet for somebody else. */
const forOthers = [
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

/** What each kind of registration can ask for. The server's settings choose among it. */
export const outletFields = {
  anonymousUserFields: [
    required('OutletName'),
    required('OutletEmail', Email),
    required('OutletPhone', Phone),
    required('AddressLine1'),
    required('Tin'),
    required('OutletExternalId'),
  ],
  groupAccountFields: forOthers,
  salesRepresentativeFields: forOthers,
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
} satisfies Record<string, readonly OutletField[]>;

/**
 * The short list for countries whose rules say that outlets are known by number.
 */
const byNumber = [
  required('OutletName'),
  required('OutletEmail', Email),
  required('OutletPhone', Phone),
  required('SemId'),
];

/**
 * Has no entry for customers who register themselves, so their list is the same in every country.
 */
const fieldsByNumber: Partial<typeof outletFields> = {
  anonymousUserFields: byNumber,
  groupAccountFields: byNumber,
  salesRepresentativeFields: byNumber,
};

/** People type it in groups, as it stands on their papers. */
export const compactTaxNumber = (typed: string): string => latinDigits(typed).replace(/\s/g, '');

/**
 * The later spread replaces the three lists it names and keeps the fourth. Where the country's
 * rule is not set, a falsy value is spread, which adds nothing.
 */
export const outletFieldsOf = (country: ConfigurationName): typeof outletFields => ({
  ...outletFields,
  ...(rulesIn(country).knowsOutletsByNumber && fieldsByNumber),
});
