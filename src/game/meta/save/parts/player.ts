// Who the trainer is and what they own.
import {
  amount,
  type Check,
  LARGEST_AMOUNT,
  listOf,
  orNull,
  speciesId,
  text,
  textUpTo,
  whole,
  yesNo,
} from '../checks';
import { essential, field, group, optional, recordOf } from '../fields';

/** Room for a small picture as a data address. */
const LONGEST_PICTURE = 300_000;

/** A spoiled balance becomes 0, so that spoiling it earns no second starting gift. */
const balance: Check<number> = (value) => amount(value) ?? 0;

export const PLAYER = {
  name: field(text, ''),
  lvl: field(whole(1, LARGEST_AMOUNT), 1),
  xp: field(amount, 0),
  coins: field(balance, 1200),
  gems: field(balance, 204),
  dna: field(balance, 55),
  trophies: field(balance, 0),
  /** The record already counts gems: no conversion of old crystals is due. */
  gemsV2: field(yesNo, true),
  avatar: field(text, 'Hero'),
  trainerPortrait: field(orNull(amount), null),
  avatarImg: optional(orNull(textUpTo(LONGEST_PICTURE))),
  badgePic: optional(orNull(text)),
  iconBg: optional(orNull(text)),
  /** The player card's choices. Whether they exist and are earned is asked when they are shown. */
  card: group({
    frame: field(text, 'classic'),
    badges: field(listOf(text), []),
    title: field(orNull(text), 'auto'),
    peak: field(amount, 0),
  }),
  equippedTitle: optional(orNull(recordOf({ sp: essential(speciesId), tier: essential(amount) }))),
};
