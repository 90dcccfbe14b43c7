// The friends in the garden after the escape. They walk out of the door, and later make room for the prizes.
import { html, type Markup } from '../../../base/ui/html';
import { CAST } from '../../../game/meta/haunted/cast';
import { artHTML } from '../pictures';

/** Where the feet are, in percent of the screen from its lower left corner, and how near the friend has come. */
type Place = readonly [x: number, y: number, nearness: number];

const IN_A_ROW: readonly Place[] = [
  [8, 19, 1.02],
  [22, 23, 0.96],
  [33.5, 20, 1],
  [45.5, 24, 0.92],
  [56.5, 21, 0.88],
  [67, 25, 0.76],
];
const AT_THE_SIDES: readonly Place[] = [
  [7, 9, 0.84],
  [22, 24, 0.68],
  [17.5, 5, 0.76],
  [76, 5, 0.78],
  [93.5, 18, 0.7],
  [86, 4, 0.78],
];
/** The same, close together: the prize is wide. */
const HUDDLED_AT_THE_SIDES: readonly Place[] = [
  [12.5, 26, 0.66],
  [6, 13, 0.76],
  [13.5, 5, 0.73],
  [78.5, 7, 0.73],
  [93.5, 11, 0.73],
  [86, 3.5, 0.76],
];
/** Upright: a ring on the path, its front near to the player. Nobody's head hides another one's feet. */
const IN_A_RING: readonly Place[] = [
  [17, 28.5, 0.66],
  [83, 28.5, 0.64],
  [49, 26.5, 0.68],
  [17, 12, 0.82],
  [83, 12, 0.82],
  [50, 8.5, 0.88],
];
/** A bow around the path, open to the house: the prize is the largest. */
const IN_A_BOW: readonly Place[] = [
  [14, 33, 0.6],
  [86, 33, 0.6],
  [17, 23, 0.68],
  [35, 16.5, 0.76],
  [66, 16.5, 0.76],
  [83, 23, 0.68],
];
/** The same, farther down: the house has stepped back. */
const IN_A_LOW_BOW: readonly Place[] = [
  [11, 30, 0.54],
  [89, 30, 0.54],
  [13, 17.5, 0.66],
  [38, 15.5, 0.72],
  [63, 15.5, 0.72],
  [87, 17.5, 0.66],
];
/** The light of the door falls between them. */
const BEFORE_THE_HOUSE: readonly Place[] = [
  [12, 31, 0.58],
  [88, 31, 0.56],
  [28, 29, 0.54],
  [64, 29.5, 0.54],
  [12, 19.5, 0.64],
  [88, 19.5, 0.64],
];

/** On a screen that lies, and on an upright one. */
const PLACES = {
  free: [IN_A_ROW, IN_A_RING],
  cheering: [HUDDLED_AT_THE_SIDES, IN_A_BOW],
  aroundTheFrame: [HUDDLED_AT_THE_SIDES, IN_A_LOW_BOW],
  behindTheLoot: [AT_THE_SIDES, BEFORE_THE_HOUSE],
} as const;

export type Crowd = keyof typeof PLACES;

export function friendsHTML(crowd: Crowd): Markup {
  const [lying, upright] = PLACES[crowd];
  const friends = CAST.map((friend, index) => {
    const places = `--n:${index};${placeStyle('lying', lying[index])};${placeStyle('upright', upright[index])}`;
    return html`<span style=${places}>${artHTML(friend)}</span>`;
  });
  return html`<div class="hh-freed" aria-hidden="true">${friends}</div>`;
}

function placeStyle(screen: string, [x, y, nearness]: Place): string {
  return `--${screen}-x:${x}%;--${screen}-y:${y}%;--${screen}-near:${nearness}`;
}
