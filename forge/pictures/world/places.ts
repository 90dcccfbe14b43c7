// The sky and the ground on each place's emblem.
import type { RegionId } from '../../../src/game/meta/world/regions';

/**
 * The Record type demands an entry for each RegionId, so a region added there fails to compile
 * until it has its colours here. A pair is read by position, sky first and ground second, and a
 * swapped pair would still compile.
 */
export const PLACE_COLOURS: Record<RegionId, readonly [sky: string, ground: string]> = {
  emberwild: ['#f2865a', '#d98a52'],
  tidereef: ['#74d6f4', '#ffe9ae'],
  verdant: ['#8fe0c4', '#b7e058'],
  thunder: ['#8a7fcf', '#b9ac86'],
  stonepeak: ['#b0d8e0', '#d0bf76'],
  voidvale: ['#7848b8', '#8878c8'],
  glacier: ['#8fcdf0', '#f6fcff'],
  moltencore: ['#b5402f', '#8a4434'],
  shadowabyss: ['#282460', '#6f68a0'],
  celestialrift: ['#9868d8', '#e8d0f8'],
  sunscar: ['#b9e0cd', '#ffd27c'],
  obsidianspires: ['#9088b0', '#787490'],
  typhoonreef: ['#4aa3b8', '#a4bf94'],
  ashenwastes: ['#988078', '#a09488'],
  primaljungle: ['#6fcf9c', '#93c846'],
  blizzardvault: ['#58a0b8', '#f6fcff'],
  dragonthrone: ['#d85838', '#d89840'],
  voidsanctum: ['#481c80', '#604890'],
  stormcolosseum: ['#50608c', '#b9ac86'],
};
