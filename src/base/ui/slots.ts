// Places that a screen leaves open for other rooms: a card in the lobby, a tab in the shop. The screen declares the
// slot and what it tells its fillers; neither side imports the other.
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
  Object.assign(fillers, { [name]: present.add(fill) });
  return () => present.delete(fill);
}
