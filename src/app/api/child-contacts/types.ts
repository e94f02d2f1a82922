/** A further user to whom the holder of an account gives access to its outlets. */
export interface ChildContact {
  id: string;
  firstName: string;
  lastName: string;
  phones?: string[];
}

export interface ChildContactSearchCriteria {
  take: number;
  skip: number;
  keyword?: string;
}

export interface ChildContactsSearchResult {
  childContacts: ChildContact[];
}

export interface ChildContactOutlet {
  /** The outlet's outer id. */
  id: string;
  accessLevel: 'Unrestricted' | 'Normal' | 'ViewOnly';
}

export interface NewChildContact {
  firstName: string;
  lastName: string;
  /** Empty when there is none. */
  phone: string;
  email: string;
  outlets: ChildContactOutlet[];
}

export interface ChildContactActivation {
  userId: string;
  newPassword: string;
  token: string;
}
