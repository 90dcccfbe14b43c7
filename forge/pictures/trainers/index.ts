// The 24 trainer portraits. The save holds a portrait's number, so the order of the table never changes.
import { line, mark, piece } from '../../../src/base/ui/icons/clay';
import { deep, lit } from '../../../src/base/ui/icons/palette';
import { box, ellipse, starPath } from '../../../src/base/ui/icons/shapes';
import { around, bothSides, sparkle, transformed } from '../drawing';
import type { IconPicture } from '../icon-pictures';
import { CLAY, expression, HEADS, type MOODS, noseAndCheeks, TRAITS } from './faces';
import { GEAR, HAIRCUTS } from './hair';
import { OUTFITS } from './outfits';

/**
 * Turns a table of trainers into portraits that are drawn on demand. Each row names its parts by
 * key; portrait looks them up in the tables of heads, hair, gear and outfits and stacks the markup
 * from back to front. The position of a row also picks its lean, iris and background pattern, so
 * moving a row changes its looks as well as its file name.
 */
const SKINS = ['#ffd9b3', '#f5bd8c', '#d99a66', '#b4744a', '#8f5a3a'];
/**
 * Picked with (number * 2) % 5, which steps through 0, 2, 4, 1, 3 and so reaches all five. Adding
 * or removing a colour here changes the eyes of existing portraits; the lists of leans and
 * patterns behave the same way. With seven leans and five patterns, a pairing of the two would
 * repeat only after 35 portraits.
 */
const IRISES = ['#3a8fd8', '#3fa85a', '#8a4a24', '#8a5ae0', '#c8801c'];
/** Degrees by which the head leans; the features slide the same way, as if it were turned. */
const LEANS = [-4, 5, 0, -6, 3, 6, -3];

/** Patterns behind the trainer, in a lighter shade of the sky. */
const PATTERNS = [
  (light: string) => mark(starPath(32, 32, 48, 24, 10, 1), light),
  (light: string) => mark(ellipse(32, 31, 27), light) + around(12, () => mark(ellipse(32, -1, 2.2), light)),
  (light: string) => line('M-8 24L24 -8M-8 48L48 -8M-8 72L72 -8M16 72L72 16M40 72L72 40', light, 8),
  (light: string) =>
    mark(starPath(32, 32, 38, 26, 4, 6), light) + bothSides(sparkle(7, 8, 4.5) + sparkle(5, 44, 2.6)),
  (light: string) => line(ellipse(32, 32, 24) + ellipse(32, 32, 36), light, 6),
];

/**
 * The order must match the destructuring in portrait. The keys are checked against their tables,
 * but hair, coat and sky are all plain strings, so swapping two of them still compiles. skin is an
 * index into SKINS, from 0 to 4, and the type does not enforce that range.
 */
type Trainer = [
  skin: number,
  head: keyof typeof HEADS,
  mood: keyof typeof MOODS,
  trait: keyof typeof TRAITS,
  hair: string,
  cut: keyof typeof HAIRCUTS,
  gear: keyof typeof GEAR,
  outfit: keyof typeof OUTFITS,
  coat: string,
  sky: string,
];

// biome-ignore format: one trainer a line
const TRAINERS: Trainer[] = [
  [1, 'round', 'eager', 'none', '#8a4a24', 'short', 'goggles', 'scarf', '#f2503f', '#5cc8f0'],
  [0, 'round', 'cheeky', 'freckles', '#f2a13a', 'buns', 'none', 'overalls', '#3aa8f0', '#ffd87a'],
  [3, 'oval', 'winking', 'none', '#3a2a30', 'curls', 'band', 'hoodie', '#ffb52a', '#7fdc9a'],
  [2, 'heart', 'grim', 'scar', '#33304a', 'spiky', 'none', 'jacket', '#9a66f0', '#ff9e7a'],
  [0, 'plump', 'mild', 'moustache', '#d8dde8', 'bald', 'glasses', 'labcoat', '#2f8fa0', '#c8a8ff'],
  [4, 'oval', 'kind', 'earrings', '#3e2c34', 'wavy', 'flower', 'wrap', '#3fc46a', '#ffd87a'],
  [1, 'heart', 'bold', 'plaster', '#e8542c', 'tail', 'goggles', 'jacket', '#4fae4a', '#8fd8ff'],
  [2, 'square', 'jolly', 'beard', '#7a4a2c', 'cropped', 'straw', 'overalls', '#f2503f', '#9fe08a'],
  [0, 'square', 'bold', 'none', '#ffd45a', 'quiff', 'none', 'armour', '#3a78e0', '#ff9ec4'],
  [3, 'heart', 'sly', 'none', '#a87af0', 'bob', 'witch', 'cloak', '#5a48c8', '#7de0d8'],
  [1, 'oval', 'kind', 'none', '#2f3a58', 'long', 'glasses', 'labcoat', '#ff7a9c', '#ffc878'],
  [4, 'round', 'eager', 'plaster', '#2e2226', 'cropped', 'cap', 'hoodie', '#2fd0ae', '#ffb070'],
  [0, 'round', 'amazed', 'none', '#ff8fc0', 'pigtails', 'none', 'sailor', '#6a5df0', '#8fe0f5'],
  [2, 'oval', 'bold', 'paint', '#3fae6a', 'mohawk', 'none', 'fur', '#c07d45', '#ffdc6a'],
  [3, 'plump', 'content', 'earrings', '#f2e8d8', 'knot', 'glasses', 'wrap', '#f2503f', '#8fc0ff'],
  [1, 'heart', 'proud', 'none', '#4aa8e8', 'long', 'circlet', 'fur', '#3a5fc8', '#c8a8ff'],
  [0, 'plump', 'jolly', 'freckles', '#c8642c', 'short', 'beanie', 'scarf', '#4fae4a', '#ffb494'],
  [4, 'square', 'dreamy', 'goatee', '#c8702c', 'curls', 'headphones', 'jacket', '#3aa8f0', '#b8f08a'],
  [2, 'heart', 'grim', 'paint', '#3e2c34', 'tail', 'band', 'armour', '#ff5c9f', '#7dd0ff'],
  [1, 'round', 'kind', 'freckles', '#f5d070', 'braids', 'straw', 'sailor', '#3aa8f0', '#8fdcac'],
  [3, 'square', 'sly', 'goatee', '#e8e8f0', 'spiky', 'eyepatch', 'cloak', '#39507a', '#ff9a7a'],
  [0, 'round', 'content', 'none', '#33304a', 'bob', 'flower', 'wrap', '#ff7a3c', '#98e0ff'],
  [1, 'plump', 'bold', 'beard', '#d8502c', 'braids', 'horns', 'fur', '#7a5a48', '#8fe0c4'],
  [4, 'heart', 'cheeky', 'none', '#7a5ae8', 'buns', 'headphones', 'hoodie', '#ff8a4e', '#ffe08a'],
];

/**
 * Row 7 becomes assets/trainers/portrait_07.webp. The draw function only closes over its row, so
 * loading the table draws nothing.
 */
export const TRAINER_PORTRAITS: Record<string, IconPicture> = Object.fromEntries(
  TRAINERS.map((trainer, number) => [
    `assets/trainers/portrait_${String(number).padStart(2, '0')}.webp`,
    { draw: () => portrait(trainer, number), pixels: 256 },
  ]),
);

function portrait(
  [tone, head, mood, trait, hair, cut, gear, outfit, coat, sky]: Trainer,
  number: number,
): string {
  const skin = SKINS[tone];
  // Either half may be empty, as brow is for 'bald' and behind is for 'short'. The && tests below
  // then yield that empty string, which adds nothing to the markup.
  const [behind, brow] = HAIRCUTS[cut];
  // The seven leans repeat, so portrait 8 takes entry 1 and leans by 5 degrees.
  const lean = LEANS[number % LEANS.length];
  // Turns about 32,48, the centre of the neck box, so the neck stays seated in the collar however
  // far the head tips. The rotation applies first and the drop of one unit after it.
  const leaning = (shapes: string) => transformed(`translate(0 1) rotate(${lean} 32 48)`, shapes);
  // Kept apart from the head so that it can slide on its own: a lean of 6 moves it 0.9 to the
  // right, one of -4 moves it 0.6 to the left. The iris of portrait 3 is entry 6 % 5 = 1.
  const face = noseAndCheeks(skin) + expression(mood, IRISES[(number * 2) % IRISES.length], hair);
  // The hair behind comes before the outfit, so long hair falls behind the shoulders, and the head
  // comes after it, so the neck covers the collar. Both hair layers go through leaning and stay
  // together, while the outfit remains upright. Inside the head, brow hair covers the face and
  // gear covers the hair.
  return (
    mark('M0 0H64V64H0z', sky) +
    PATTERNS[number % PATTERNS.length](lit(sky, 0.4)) +
    leaning(behind && piece(behind, deep(hair, 1.1), CLAY)) +
    OUTFITS[outfit](coat) +
    leaning(
      piece(box(27.5, 44, 9, 8, 3.5), deep(skin, 1.3), { ...CLAY, line: 0.8 }) +
        bothSides(piece(ellipse(15.5, 35, 3.2), skin, CLAY)) +
        piece(HEADS[head], skin, CLAY) +
        TRAITS[trait](hair) +
        transformed(`translate(${lean * 0.15} 0)`, face) +
        (brow && piece(brow, hair, CLAY)) +
        GEAR[gear](coat),
    )
  );
}
