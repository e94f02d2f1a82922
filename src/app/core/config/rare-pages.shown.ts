/**
 * Makes `opcoConfiguration` show account summary and order suggestions, whatever the country's
 * rules.
 */
export const showRarePages = true;
