// The English catalog. It gives the key types and stands in wherever a translation has a gap.
import { catalogue } from './catalogue';
import { collection } from './collection';
import { haunted } from './haunted';
import { home } from './home';
import { match } from './match';
import { matchPage } from './match-page';
import { onboarding } from './onboarding';
import { online } from './online';
import { progression } from './progression';
import { ranked } from './ranked';
import { sanctuary } from './sanctuary';
import { seasons } from './seasons';
import { shell } from './shell';
import { social } from './social';
import { unshown } from './unshown';
import { world } from './world';

/**
 * Gathers the English texts in two forms: a record that keeps the areas apart, and one flat table
 * of all their keys. The locale test sets the two against each other, so a new area has to be
 * entered in both.
 */
export const ENGLISH_AREAS = {
  catalogue,
  collection,
  haunted,
  home,
  match,
  matchPage,
  onboarding,
  online,
  progression,
  ranked,
  sanctuary,
  seasons,
  shell,
  social,
  unshown,
  world,
};

/**
 * Where two areas hold the same key, the later spread wins without an error. The first English
 * test catches that by counting.
 */
export const ENGLISH = {
  ...catalogue,
  ...collection,
  ...haunted,
  ...home,
  ...match,
  ...matchPage,
  ...onboarding,
  ...online,
  ...progression,
  ...ranked,
  ...sanctuary,
  ...seasons,
  ...shell,
  ...social,
  ...unshown,
  ...world,
} as const;
