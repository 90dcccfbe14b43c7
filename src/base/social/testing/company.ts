// Other trainers for the tour and the tests: real accounts that do by hand what their pages would.

import { codeKey } from '../../../game/meta/social/friend-codes';
import { type Backend, doc, type Fields, serverTime } from '../../backend';
import { acceptRequest, askToBeFriends } from '../../backend/testing/samples';
import { claimFriendCode } from '../friend-code';

/**
 * Whatever is passed in `fields` replaces the sample value, as it is spread last. `nameLower`
 * comes from the `name` argument, so give the name there and not in `fields`.
 */
export function sampleProfile(name: string, fields: Fields<'user'> = {}): Fields<'user'> {
  // `creature` and `favoriteUid` below repeat c1: change its species, level or stage in both
  // places.
  const creatures = [
    { uid: 'c1', sp: 'blazelion', lvl: 9, stage: 2, tro: 320 },
    { uid: 'c2', sp: 'voltfox', lvl: 6, stage: 1, tro: 80, prism: 1 },
    { uid: 'c3', sp: 'frostbear', lvl: 5, stage: 1, tro: 40 },
    { uid: 'c4', sp: 'thornstag', lvl: 3, stage: 0, tro: 0 },
    { uid: 'c5', sp: 'nightraven', lvl: 7, stage: 1, tro: 10 },
  ];
  return {
    name,
    nameLower: name.toLowerCase(),
    trophies: 1480,
    wins: 61,
    losses: 44,
    trainerLvl: 10,
    creature: { sp: 'blazelion', lvl: 9, stage: 2 },
    creatures,
    favoriteUid: 'c1',
    badges: ['season1'],
    trainerPortrait: 6,
    dailyTitleId: 'reliable_trainer',
    reqFrom: 'played',
    online: true,
    ...fields,
  };
}

/** Gives their friend code. */
export async function becomeTrainer(
  player: Backend,
  name: string,
  fields: Fields<'user'> = {},
): Promise<string> {
  const tag = await claimFriendCode(player, name, fields.tag);
  if (!tag) throw new Error(`no friend code is free for ${name}`);
  // The order decides who wins: `fields` may replace `lastSeen`, but the claimed tag comes last,
  // so that the profile holds the one that was really reserved.
  await player.set(doc('user', player.uid), { lastSeen: serverTime(), ...sampleProfile(name, fields), tag });
  return `${name}#${tag}`;
}

/**
 * A target without a usable code is still asked: a `null` key becomes `undefined`, and the request
 * goes by uid.
 */
export function askByCode(
  player: Backend,
  target: { uid: string; name: string; tag: string | null },
  fromName: string,
): Promise<void> {
  return askToBeFriends(player, target.uid, {
    fromName,
    code: codeKey(target.name, target.tag) ?? undefined,
  });
}

/**
 * Both sides act in turn, since `own` can accept only a request that is already stored. The
 * request bears the name Ann, whatever `player` is called.
 */
export async function befriendByCode(
  player: Backend,
  own: Backend,
  account: Parameters<typeof askByCode>[1],
): Promise<void> {
  await askByCode(player, account, 'Ann');
  await acceptRequest(own, player.uid);
}
