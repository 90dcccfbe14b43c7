// The friends in the garden after the escape. They walk out of the door, and later make room for the prizes.
import { html, type Markup } from '../../../base/ui/html';
import { CAST } from '../../../game/meta/haunted/cast';
import { artHTML } from '../pictures';

/** Where the feet are, in percent of the screen from its lower left corner, and how near the friend has come. */
type Place = readonly [x: number, y: number, nearness: number];

const IN_A_ROW: readonly Place[] = [
  [8.5, 19, 1.08],
  [21.5, 23, 1],
  [33.5, 20, 1],
  [45.5, 24, 0.92],
  [56.5, 21, 0.88],
  [67, 25, 0.76],
];
const AT_THE_SIDES: readonly Place[] = [
  [6, 8, 0.86],
  [13, 24, 0.7],
  [17.5, 6, 0.78],
  [76, 6, 0.78],
  [93, 16, 0.74],
  [86, 5, 0.78],
];
/** The light of the door falls between them. */
const BESIDE_THE_PATH: readonly Place[] = [
  [20, 29, 0.74],
  [80, 29, 0.74],
  [15, 20.5, 0.92],
  [85, 20.5, 0.92],
  [27, 11.5, 1.08],
  [73, 11.5, 1.08],
];
const BEFORE_THE_HOUSE: readonly Place[] = [
  [11, 27, 0.76],
  [89, 27, 0.76],
  [27, 30.5, 0.68],
  [73, 30.5, 0.68],
  [42, 28.5, 0.66],
  [58, 28.5, 0.66],
];

/** On a screen that lies, and on an upright one. */
const PLACES = {
  free: [IN_A_ROW, BESIDE_THE_PATH],
  cheering: [AT_THE_SIDES, BESIDE_THE_PATH],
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
