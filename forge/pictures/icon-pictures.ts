// Icons baked into files, by their path under public/. To add one, name an icon of the look kit or mould a new one.
import { ICONS, type IconName } from '../../src/base/ui/icons';
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { BLUE, GOLD, INK } from '../../src/base/ui/icons/palette';
import { poly, starPath } from '../../src/base/ui/icons/shapes';

export interface IconPicture {
  /** SVG shapes on the 64 grid. */
  draw: () => string;
  pixels: number;
}

/** Sharp at 60 px on a screen of double density. */
const SMALL = 128;
const XP_LETTERS = 'M18 25L29 41M29 25L18 41M37 41V25H42C49 25 49 34 42 34H37';

export const ICON_PICTURES: Record<string, IconPicture> = {
  ...kitIcons('nav', ['home', 'creatures', 'world', 'nursery', 'sanctuary', 'shop']),
  ...kitIcons('types', ['fire', 'water', 'nature', 'storm', 'earth', 'shadow', 'ice']),
  ...kitIcons('currencies', ['coins', 'gems', 'dna']),
  ...kitIcons('ui', ['bell']),
  ...jobIcons(['coins', 'dna', 'sword', 'book', 'gems', 'chest', 'hammer']),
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
  'icon-192.png': { draw: appIcon, pixels: 192 },
};

function kitIcons(folder: string, names: IconName[]): Record<string, IconPicture> {
  const entries = names.map((name) => [
    `assets/icons/${folder}/${name}.webp`,
    { draw: ICONS[name], pixels: SMALL },
  ]);
  return Object.fromEntries(entries);
}

/** What a creature works for in the sanctuary, named in the singular. */
function jobIcons(names: IconName[]): Record<string, IconPicture> {
  const entries = names.map((name) => [
    `assets/icons/jobs/job_${name.replace(/s$/, '')}.webp`,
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

function appIcon(): string {
  return (
    mark('M0 0H64V64H0z', '#205d70') +
    mark(starPath(32, 32, 46, 22, 12, 1), '#2f8fa0') +
    `<g transform="translate(7 6) scale(.78)">${ICONS.creatures()}</g>`
  );
}
