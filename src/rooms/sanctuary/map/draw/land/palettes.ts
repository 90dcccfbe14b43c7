// The colours of each island, for what is drawn by hand on it.
import type { IslandId } from '../../../../../game/meta/sanctuary/islands';

/**
 * Holds a fixed set of colours for each island, as plain data without logic. The obstacle drawing
 * looks up the rock colour by island when a picture isn't there, so the rock drawn instead suits
 * its surroundings. The tuples have fixed lengths, so code may rely on three growth colours and
 * two spots.
 */
interface LandPalette {
  ground: string;
  rock: string;
  /** What grows beside the roads, and the flowers or embers in it. */
  growth: readonly [string, string, string];
  spots: readonly [string, string];
}

/**
 * The record type demands an entry for every island, so a new id without colours fails the type
 * check.
 */
export const LAND_PALETTES: Record<IslandId, LandPalette> = {
  earth: {
    ground: '#6fb04a',
    rock: '#a2674b',
    growth: ['#3f7f1c', '#559a26', '#6db334'],
    spots: ['#fde68a', '#f9a8d4'],
  },
  fire: {
    ground: '#6b4038',
    rock: '#5c3d3f',
    growth: ['#ff9a3e', '#593a3a', '#a87361'],
    spots: ['#ffd166', '#ff7a2f'],
  },
  water: {
    ground: '#8fbf8a',
    rock: '#cfae6c',
    growth: ['#4f8f6a', '#6fae7a', '#c79f5c'],
    spots: ['#ff9f8a', '#ffffff'],
  },
  nature: {
    ground: '#3f8a3c',
    rock: '#6b5a41',
    growth: ['#2a7038', '#2f7f3f', '#80cf5e'],
    spots: ['#ffd1e8', '#fde68a'],
  },
  storm: {
    ground: '#7f9a88',
    rock: '#5d618a',
    growth: ['#4f6a5c', '#666a92', '#a9c0ae'],
    spots: ['#fff2a8', '#facc15'],
  },
  shadow: {
    ground: '#6a4a94',
    rock: '#4a3a6c',
    growth: ['#46336c', '#533f7c', '#9d86c6'],
    spots: ['#d8b4fe', '#8b5cf6'],
  },
  ice: {
    ground: '#cfe2f2',
    rock: '#7ba6c9',
    growth: ['#a3cbe4', '#aed3ea', '#ffffff'],
    spots: ['#ffffff', '#7dd3fc'],
  },
};
