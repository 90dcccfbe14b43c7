// The seven element types and what depends on the type alone.

export const ELEMENT_ROWS = {
  fire: { color: '#ff7a3c', em: '🔥' },
  water: { color: '#37bdf8', em: '💧' },
  nature: { color: '#56d97a', em: '🌿' },
  storm: { color: '#b07cff', em: '⚡' },
  earth: { color: '#e0a35e', em: '⛰️' },
  shadow: { color: '#9b6dff', em: '🌑' },
  ice: { color: '#93c5fd', em: '❄️' },
} as const;

export type ElementId = keyof typeof ELEMENT_ROWS;

/** Each type beats the next, the last beats the first. Ice stands outside. */
export const CYCLE: readonly ElementId[] = ['fire', 'nature', 'storm', 'water', 'earth', 'shadow'];

/** Move-speed factor; a type without an entry counts as 1. */
export const SPEED_MOD: Readonly<Partial<Record<ElementId, number>>> = {
  fire: 1.08,
  storm: 1.13,
  shadow: 1.06,
  nature: 1,
  water: 0.9,
  earth: 0.85,
};

/** Factors on speed (`s`) and shot damage (`d`). */
interface ZoneBonus {
  readonly s: number;
  readonly d: number;
}

/** Element War: by the zone's type, then the fighter's. Pairs not named count as 1 and 1. */
export const EW_BONUS: Readonly<Partial<Record<ElementId, Partial<Record<ElementId, ZoneBonus>>>>> = {
  fire: { fire: { s: 1.2, d: 1.2 }, water: { s: 0.85, d: 0.82 }, ice: { s: 0.85, d: 0.82 } },
  water: { water: { s: 1.2, d: 1.2 }, fire: { s: 0.85, d: 0.82 } },
  storm: { storm: { s: 1.2, d: 1.2 }, earth: { s: 0.85, d: 0.85 } },
  nature: { nature: { s: 1.15, d: 1.2 }, shadow: { s: 0.85, d: 0.85 }, fire: { s: 0.9, d: 0.88 } },
  ice: { ice: { s: 1.2, d: 1.2 }, fire: { s: 0.9, d: 0.88 }, nature: { s: 0.85, d: 0.85 } },
};
