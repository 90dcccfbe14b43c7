// Friends' pictures: the six emotes, the cloud of the account tab, and the village behind the Friends screen.
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { BLUE, GOLD, GREEN, INK, WOOD } from '../../src/base/ui/icons/palette';
import { box, ellipse, poly, starPath } from '../../src/base/ui/icons/shapes';
import { HEART } from '../../src/base/ui/icons/silhouettes';
import { bothSides, scaled, sparkle, transformed } from './drawing';
import { CAMPFIRE, LANTERN, LOG_SEAT, standing } from './foregrounds';
import type { IconPicture } from './icon-pictures';
import type { Composition } from './landscape/composition';

/**
 * Pairs image paths with functions that draw them and with a size in pixels, and adds one
 * landscape that is data only. The draw functions take no arguments and return SVG markup, so the
 * table stores them uncalled. In each drawing later terms cover earlier ones, and many shapes are
 * left unfinished where the next one will hide them. The two round emotes begin with the same face
 * and lay their features on it.
 */
const BOLD = { line: 2, lift: 3 };
const TRIM = { line: 1.3, lift: 1.4 };
const SKIN = '#ffc94a';
const CREASE = '#c9781c';
const TEAR = '#6fd0ff';
const EMOTE_PIXELS = 128;

/**
 * The key, not the function's name, makes the path: hi becomes assets/icons/emote/hi.webp, drawn
 * by wave. A function can be renamed freely, but a new key means a new file. The cloud stands
 * outside the mapping because its folder and size differ.
 */
export const SOCIAL_PICTURES: Record<string, IconPicture> = {
  ...Object.fromEntries(
    Object.entries({
      hi: wave,
      gg: cup,
      nice: thumbUp,
      oops: startled,
      haha: laughing,
      thanks: gratefulHeart,
    }).map(([id, draw]) => [`assets/icons/emote/${id}.webp`, { draw, pixels: EMOTE_PIXELS }]),
  ),
  'assets/icons/ui/cloud.webp': { draw: cloud, pixels: 256 },
};

export const SOCIAL_BACKDROPS: Record<string, Composition> = {
  // Neighbours around a pond, each under a roof of their own colour.
  'assets/ui/friends-landscape-bg.webp': {
    region: 'dawn',
    seed: 412,
    sun: [1240, 150],
    valleyX: 820,
    drop: -110,
    rises: [170, 130, 120],
    lake: 120,
    clouds: [
      [520, 110, 90],
      [1520, 190, 110],
      [900, 170, 56],
    ],
    far: [{ kind: 'isle', x: 250, y: 190, scale: 0.5 }],
    near: [
      { kind: 'cottage', x: 1130, y: 600, scale: 0.7, colour: '#b07cff' },
      { kind: 'cottage', x: 480, y: 620, scale: 0.8, colour: '#63c94d' },
      { kind: 'tree', x: 1420, y: 680, scale: 1.3 },
      { kind: 'stall', x: 740, y: 610, scale: 0.5 },
      { kind: 'cottage', x: 130, y: 700, scale: 1.1, colour: '#f2503f' },
      { kind: 'cottage', x: 1560, y: 730, scale: 1.1, colour: '#3aa8f0' },
      ...standing(LOG_SEAT, [190, 850, 1.1], [620, 860, 0.9]),
      ...standing(CAMPFIRE, [410, 870, 1.15]),
      ...standing(LANTERN, [1330, 860, 1.3]),
    ],
    foreground: [
      [-20, 1030, 220],
      [1700, 1040, 200],
    ],
    path: true,
    dim: 0.12,
  },
};

function wave(): string {
  // Every finger is 30 long, so top alone sets how far it reaches. The lower ends fall between y =
  // 36 and 45, inside the palm, which is painted afterwards and hides them. The fingers are 8 wide
  // but 7.5 apart, so their edges overlap and no gap shows.
  const finger = (x: number, top: number) => piece(box(x, top, 8, 30, 4), SKIN, { ...BOLD, lift: 1.6 });
  // The palm's path has no closing z. SVG still fills it, but strokes no line from (49, 29) back
  // to (18.5, 29), so no outline cuts the fingers off from the hand.
  const hand =
    finger(41, 15) +
    finger(33.5, 8) +
    finger(26, 6) +
    finger(18.5, 10) +
    piece('M18.5 29V38L14 32.5C11 29 5.5 33 8 37L17 52C20 57 25 59 32 59C43 59 49 53 49 43V29', SKIN, {
      ...BOLD,
      rim: 0,
    }) +
    line('M25 44Q31 39 39 41', CREASE, 1.6);
  return (
    transformed('rotate(14 32 50)', scaled(0.92, 30, 40, hand)) +
    line('M12 9Q6 14 5.5 21M17 13Q13 16 12 21', BLUE, 2.6)
  );
}

function cup(): string {
  const handle = 'M18 15H8C8 27 13 32 22 32';
  // The handles go first, so that the bowl covers their upper ends and the joint below. Ink of
  // width 8 under gold of width 4 leaves an outline of 2 on either side.
  return (
    bothSides(line(handle, INK, 8) + line(handle, '#e79a16', 4)) +
    piece(poly('27,36 37,36 38,50 26,50', 2), '#f0a21c', BOLD) +
    piece(box(17, 49, 30, 9, 3), WOOD, { ...BOLD, lift: 2 }) +
    piece('M15 7H49C50 27 45 41 32 41C19 41 14 27 15 7z', GOLD, BOLD) +
    bothSides(line('M22 20Q25 15.5 28 20', INK, 2.2)) +
    mark('M26 25H38C38 33 26 33 26 25z') +
    sparkle(56, 43, 5.5) +
    sparkle(8, 45, 4)
  );
}

function thumbUp(): string {
  const finger = (y: number, width: number) =>
    piece(box(36, y, width, 8.4, 4.2), SKIN, { ...BOLD, lift: 1.5 });
  // The fingers are laid from the lowest up. They are 8.4 high but stand only about 7.8 apart, so
  // each one slightly overlaps the finger below it. The cuff comes after the hand and reaches x =
  // 19, over the wrist's edge at 17.
  return (
    piece(
      'M17 31C24 27 27 19 27.5 10C28 4 37.5 4.5 38 12C38.3 17 37 21 35.5 25H45V57H30C24 57 21 55 17 54z',
      SKIN,
      BOLD,
    ) +
    finger(48.5, 15) +
    finger(40.7, 18) +
    finger(33, 20) +
    finger(25, 20.5) +
    piece(box(6, 28, 13, 30, 3), GREEN, BOLD) +
    piece(starPath(52, 12, 7, 3.2, 4, 0.6), '#fff0b8', TRIM)
  );
}

function face(colour: string): string {
  return piece(ellipse(32, 33, 25), colour, { ...BOLD, lift: 4 }) + glint(21, 16, 4.5, 2.2);
}

function startled(): string {
  // The pupil sits at (24, 31) in an eye centred on (23, 30), a little towards the middle of the
  // face. The white must come first or it would cover the pupil.
  const eye = piece(ellipse(23, 30, 5.6, 6.6), '#fff', { ...TRIM, lift: 0.6 }) + mark(ellipse(24, 31, 2.3));
  return (
    face('#c7a2ff') +
    bothSides(eye + line('M16 22Q20 18 26 18.5', INK, 2) + mark(ellipse(15.5, 41, 4, 2.6), '#ff6fae', 0.7)) +
    mark(ellipse(32, 46, 4.2, 5.2)) +
    piece('M53 5C56 10 60 14 60 18A6.5 6.5 0 0 1 47 18C47 14 51 10 53 5z', TEAR, TRIM)
  );
}

function laughing(): string {
  // The whole head is gathered in one string, tears included, so that the single turn at the end
  // tilts everything together. Inside the mouth the order is dark, teeth, tongue; the dark shape
  // put later would swallow the other two.
  const grin =
    face(SKIN) +
    mark('M17 35H47C47 47 40 53 32 53C24 53 17 47 17 35z') +
    mark('M20 37H44L43 41H21z', '#fff') +
    mark(ellipse(32, 48.5, 7, 3.2), '#ff6a70') +
    bothSides(
      line('M18 21L27 25.5L18 29', INK, 2.8) +
        piece('M14 30C14 35 12 42 7.5 41.5C2 40.5 4 33 14 30z', TEAR, TRIM),
    );
  return transformed('rotate(-10 32 32)', grin);
}

function gratefulHeart(): string {
  // The heart itself is the face here, so eyes, cheeks and mouth are laid straight onto it.
  return (
    piece(HEART, '#ff5577', { ...BOLD, lift: 4.5 }) +
    glint(16, 17, 4.5, 2.4) +
    bothSides(line('M19 29Q23 23.5 27 29', INK, 2.4) + mark(ellipse(18, 34.5, 3.6, 2.2), '#ffd0da')) +
    line('M27 35Q32 41 37 35', INK, 2.4) +
    sparkle(55, 50, 6) +
    sparkle(9, 51, 4)
  );
}

function cloud(): string {
  const puff =
    'M17 45C9 45 4 40 4 34C4 28 9 24 14 24C15 15 22 9 31 9C39 9 44 14 46 21C54 20 60 26 60 33C60 40 55 45 48 45z';
  // The arrow is painted over the cloud and runs down to y = 57, while the cloud ends at 45, so
  // its shaft sticks out by 12.
  return (
    piece(puff, '#eaf7ff', { ...BOLD, lift: 4.5 }) +
    glint(25, 16, 4, 1.8) +
    piece(poly('32,25 45,40 37.5,40 37.5,57 26.5,57 26.5,40 19,40', 2), GREEN, BOLD) +
    piece(starPath(54, 12, 6, 2.6, 4, 0.5), GOLD, TRIM)
  );
}
