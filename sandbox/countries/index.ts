/*
 * Gathers the country data in one table, from which placeOf takes the entry for a configuration
 * name. Without a name placeOf uses the demo country, which has no entry here.
 */
import type { ConfigurationName } from '#app/core/config/configuration-names';
import type { Country } from './country.ts';
import { czechia } from './cz.ts';
import { egypt } from './eg.ts';
import { greece } from './gr.ts';
import { hungary } from './hu.ts';
import { italy } from './it.ts';
import { jamaica } from './jm.ts';
import { cambodia } from './kh.ts';
import { myanmar } from './mm.ts';
import { malaysia } from './my.ts';
import { mozambique } from './mzub.ts';
import { newCaledonia } from './nc.ts';
import { nigeria } from './ng.ts';
import { exporter } from './qel.ts';
import { reunion } from './re.ts';
import { rwanda } from './rw.ts';
import { southAfrica } from './sa.ts';
import { singapore } from './sg.ts';
import { vietnam } from './vn.ts';

/**
 * The Record type makes the compiler ask for an entry for each ConfigurationName. Keys are not
 * always country codes: SA leads to South Africa.
 */
export const countries: Record<ConfigurationName, Country> = {
  QEL: exporter,
  VN: vietnam,
  IT: italy,
  MZUB: mozambique,
  GR: greece,
  NG: nigeria,
  KH: cambodia,
  RE: reunion,
  EG: egypt,
  HU: hungary,
  CZ: czechia,
  SA: southAfrica,
  MY: malaysia,
  RW: rwanda,
  MM: myanmar,
  SG: singapore,
  NC: newCaledonia,
  JM: jamaica,
};
