// Icons baked into files, by their path under public/. To add one, name an icon of the look kit or mould a new one.
import { ICONS, type IconName } from '../../src/base/ui/icons';
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { BLUE, CREAM, deep, GOLD, INK, WOOD } from '../../src/base/ui/icons/palette';
import { box, ellipse, poly, starPath } from '../../src/base/ui/icons/shapes';

export interface IconPicture {
  /** SVG shapes on the 64 grid. */
  draw: () => string;
  pixels: number;
}

/** Sharp at 60 px on a screen of double density. */
const SMALL = 128;
const LARGE = 320;
const XP_LETTERS = 'M18 25L29 41M29 25L18 41M37 41V25H42C49 25 49 34 42 34H37';

export const ICON_PICTURES: Record<string, IconPicture> = {
  ...kitIcons('nav', ['home', 'creatures', 'world', 'nursery', 'sanctuary', 'shop']),
  ...kitIcons('types', ['fire', 'water', 'nature', 'storm', 'earth', 'shadow', 'ice']),
  ...kitIcons('currencies', ['coins', 'gems', 'dna']),
  ...kitIcons('ui', ['bell']),
  'assets/icons/mode/practice.webp': { draw: ICONS.target, pixels: SMALL },
  'assets/icons/xp/trainer.webp': {
    draw: () => experience(poly('32,5 56,18 56,46 32,59 8,46 8,18', 4), BLUE),
    pixels: SMALL,
  },
  'assets/icons/xp/season.webp': {
    draw: () => experience(starPath(32, 32, 29, 22, 8, 2), '#ff9a26'),
    pixels: SMALL,
  },
  'assets/ui/splash-gem.webp': { draw: gemOrnament, pixels: SMALL },
  'assets/chests/chest-common-closed.webp': { draw: () => chest(WOOD, '#b6c6d0', CREAM), pixels: LARGE },
  'assets/chests/chest-rare-closed.webp': { draw: () => chest(BLUE, '#e2ecf2', '#7df0e0'), pixels: LARGE },
  'assets/chests/chest-epic-closed.webp': { draw: () => chest('#b35cff', GOLD, '#ff8fd0'), pixels: LARGE },
  'assets/chests/chest-legendary-closed.webp': {
    draw: () => chest('#ffa92e', '#fff0a8', '#f2503f'),
    pixels: LARGE,
  },
  'assets/chests/chest-legendary-opening4_burst.webp': { draw: burstingChest, pixels: LARGE },
  'icon-192.png': { draw: appIcon, pixels: 192 },
};

function kitIcons(folder: string, names: IconName[]): Record<string, IconPicture> {
  const entries = names.map((name) => [
    `assets/icons/${folder}/${name}.webp`,
    { draw: ICONS[name], pixels: SMALL },
  ]);
  return Object.fromEntries(entries);
}

function experience(shape: string, colour: string): string {
  return piece(shape, colour, { lift: 4 }) + line(XP_LETTERS, INK, 9) + line(XP_LETTERS, '#fff6dc', 4.4);
}

function gemOrnament(): string {
  return (
    piece(starPath(32, 32, 29, 19, 4, 4), GOLD, { lift: 3 }) +
    piece(poly('32,15 47,32 32,49 17,32', 3), '#b35cff', { line: 2.5, lift: 3 }) +
    glint(28, 26, 4, 2, -48)
  );
}

const FINE = { line: 2.2, lift: 2.4 };

function chestBody(wood: string, metal: string): string {
  return (
    piece(poly('8,31 56,31 54,57 10,57', 3), wood, FINE) +
    line('M11 40H53M11 48H53', deep(wood, 2.4), 0.9, 0.7) +
    piece(box(13, 31, 7, 27, 1.5) + box(44, 31, 7, 27, 1.5), metal, { line: 1.2, lift: 1.2 }) +
    mark(
      ellipse(16.5, 41, 1) + ellipse(47.5, 41, 1) + ellipse(16.5, 52, 1) + ellipse(47.5, 52, 1),
      deep(metal, 3),
    )
  );
}

function chest(wood: string, metal: string, jewel: string): string {
  const straps =
    'M13 32C13 20 14 13 17 10H23C21 15 20 22 20 32zM51 32C51 20 50 13 47 10H41C43 15 44 22 44 32z';
  return (
    chestBody(wood, metal) +
    piece('M7 32C7 18 13 11 23 11H41C51 11 57 18 57 32z', wood, FINE) +
    line('M11 21H53', deep(wood, 2.4), 0.9, 0.7) +
    piece(straps, metal, { line: 1.2, lift: 1.2 }) +
    piece(box(5.5, 29, 53, 5.5, 2), metal, { line: 1.5, lift: 1.4 }) +
    piece(poly('25,25 39,25 39,38 32,43 25,38', 2), metal, { line: 1.5, lift: 1.6 }) +
    piece(poly('32,28 36,33 32,39 28,33', 1), jewel, { line: 1, lift: 1.2 }) +
    glint(28, 15.5, 3, 1.1, -4)
  );
}

function burstingChest(): string {
  return (
    piece('M10 30L7 12C7 8 12 6 18 6H46C52 6 57 8 57 12L54 30z', '#c9701a', FINE) +
    mark(starPath(32, 27, 31, 12, 11, 0.4), '#ffd95a', 0.85) +
    mark(starPath(32, 28, 22, 10, 9, 0.4), '#fffbe0') +
    chestBody('#ffa92e', '#fff0a8') +
    piece(box(5.5, 30, 53, 5, 2), '#fff0a8', { line: 1.5, lift: 1.4 })
  );
}

function appIcon(): string {
  return (
    mark('M0 0H64V64H0z', '#205d70') +
    mark(starPath(32, 32, 46, 22, 12, 1), '#2f8fa0') +
    `<g transform="translate(7 6) scale(.78)">${ICONS.creatures()}</g>`
  );
}
