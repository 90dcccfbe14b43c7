// The colours of the islands that are drawn by hand.
import type { IslandId } from '../../../../../game/meta/sanctuary/islands';

export interface LandPalette {
  /** Of the top: its ground, lit and shaded. */
  ground: string;
  light: string;
  dark: string;
  /** The edge where the ground breaks off, and the rock below it from top to bottom. */
  soil: string;
  rock: string;
  deep: string;
  /** Tufts, cracks or drifts, and the small spots of colour between them. */
  strokes: string;
  spots: readonly string[];
}

export const LAND_PALETTES: Record<IslandId, LandPalette> = {
  earth: {
    ...{ ground: '#7cbd45', light: '#a5d95f', dark: '#55982f' },
    ...{ soil: '#a8743c', rock: '#8d6748', deep: '#4d3a3c' },
    ...{ strokes: '#4a8a2a', spots: ['#fde68a', '#f9a8d4', '#ffffff'] },
  },
  fire: {
    ...{ ground: '#80534a', light: '#a87361', dark: '#593a3a' },
    ...{ soil: '#ff8a3c', rock: '#5c3d3f', deep: '#2c2028' },
    ...{ strokes: '#ff9a3e', spots: ['#ffd166', '#ff7a2f', '#3d2a2e'] },
  },
  water: {
    ...{ ground: '#ecd594', light: '#fbecbb', dark: '#cfae6c' },
    ...{ soil: '#5cc6d8', rock: '#5f8fa0', deep: '#2c4a63' },
    ...{ strokes: '#c79f5c', spots: ['#ff9f8a', '#ffffff', '#5cc6d8'] },
  },
  nature: {
    ...{ ground: '#4fa84c', light: '#80cf5e', dark: '#2f7f3f' },
    ...{ soil: '#7a5a34', rock: '#6b5a41', deep: '#37352f' },
    ...{ strokes: '#2a7038', spots: ['#ffd1e8', '#fde68a', '#c4f08a'] },
  },
  storm: {
    ...{ ground: '#8f94b8', light: '#b9bddb', dark: '#666a92' },
    ...{ soil: '#f3d04f', rock: '#5d618a', deep: '#2d2f52' },
    ...{ strokes: '#565a82', spots: ['#fff2a8', '#facc15', '#dfe3ff'] },
  },
  shadow: {
    ...{ ground: '#77609f', light: '#9d86c6', dark: '#533f7c' },
    ...{ soil: '#b07cff', rock: '#4a3a6c', deep: '#21183a' },
    ...{ strokes: '#46336c', spots: ['#d8b4fe', '#8b5cf6', '#2b1f4a'] },
  },
  ice: {
    ...{ ground: '#dceffb', light: '#ffffff', dark: '#aed3ea' },
    ...{ soil: '#8fd0f5', rock: '#7ba6c9', deep: '#3a5a86' },
    ...{ strokes: '#a3cbe4', spots: ['#ffffff', '#7dd3fc', '#c9e8fa'] },
  },
};
