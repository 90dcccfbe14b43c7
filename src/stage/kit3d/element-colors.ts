// The two element palettes of the 3D pages: one for fighters, effects and the HUD, a hotter one for zones.
import { Color } from 'three';
import { own } from '../../game/core/own';

const WHITE = 0xffffff;

export const TYPE_COLORS = {
  fire: 0xff7a2f,
  water: 0x3fb6ff,
  nature: 0x4ade80,
  storm: 0xfacc15,
  earth: 0xd49a5b,
  shadow: 0xa78bfa,
  ice: 0x7dd3fc,
} as const;

const ZONE_ELEMENT_COLORS = {
  fire: 0xff7a22,
  water: 0x3fb6ff,
  ice: 0x8fdcff,
  nature: 0x5fdc5a,
  storm: 0xfacc15,
  earth: 0xd49a5b,
  shadow: 0xa78bfa,
  void: 0x8a5ae0,
  magma: 0xff5a14,
} as const;

/** The element's 24-bit colour, or the fallback for a name that is no element. */
export function typeColor(element: string | null | undefined, fallback = WHITE): number {
  return own(TYPE_COLORS, element ?? '') ?? fallback;
}

/** A new colour object, white for an unknown element. */
export function elementColor(element: string | null | undefined): Color {
  return new Color(typeColor(element));
}

export function zoneElementColor(element: string | null | undefined): number {
  return own(ZONE_ELEMENT_COLORS, element ?? '') ?? WHITE;
}
