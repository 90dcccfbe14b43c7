// Places that a screen leaves open for other rooms: a card in the lobby, a tab in the shop. The screen declares the
// slot and what it tells its fillers; neither side imports the other.
import { setFields } from '../../game/core/records';
import { attempt } from '../../game/core/report';
import type { End } from '../platform/lifetime';
import type { Content } from './html';

// biome-ignore lint/suspicious/noEmptyInterface: every screen that has a slot adds its own member.
export interface Slots {}

type Filler<Name extends keyof Slots> = (facts: Slots[Name]) => Content;

const fillers: { [Name in keyof Slots]?: Set<Filler<Name>> } = {};

/** What the other rooms put here, in the order in which they came. */
export function slot<Name extends keyof Slots>(name: Name, facts: Slots[Name]): Content {
  const present: Iterable<Filler<Name>> = fillers[name] ?? [];
  return [...present].map((fill) => attempt(`slot.${name}`, () => fill(facts)));
}

export function fillSlot<Name extends keyof Slots>(name: Name, fill: Filler<Name>): End {
  const present: Set<Filler<Name>> = fillers[name] ?? new Set();
  setFields(fillers, { [name]: present.add(fill) });
  return () => present.delete(fill);
}

/** Where a screen draws by itself and wants only facts and deeds from another room: a count, a button's meaning. */
// biome-ignore lint/suspicious/noEmptyInterface: every screen that takes an offer adds its own member.
export interface Offers {}

type Offerer<Name extends keyof Offers> = () => Offers[Name] | undefined;

const offerers: { [Name in keyof Offers]?: Set<Offerer<Name>> } = {};

/** `give` is asked at every drawing, and answers undefined while it has nothing to offer. */
export function offer<Name extends keyof Offers>(name: Name, give: Offerer<Name>): End {
  const present: Set<Offerer<Name>> = offerers[name] ?? new Set();
  setFields(offerers, { [name]: present.add(give) });
  return () => present.delete(give);
}

/** Of several offers the latest holds. One that fails counts as none. */
export function offered<Name extends keyof Offers>(name: Name): Offers[Name] | undefined {
  const present: Iterable<Offerer<Name>> = offerers[name] ?? [];
  return [...present].map((give) => attempt(`offer.${name}`, give)).findLast((given) => given !== undefined);
}
