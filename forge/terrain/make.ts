// Makes the arenas' pictures. `npm run forge -- terrain [word …]` makes those whose path holds one of the words.

import { showProgress, writePublic } from '../kit/output';
import { BACKDROPS } from './backdrops';
import { GLOW } from './glow';
import { GROUNDS } from './grounds';
import { PLATES } from './plates';
import { POOLS } from './pools';
import { SPRITES } from './sprites';
import { TILES } from './tiles';

export async function make(words: string[]): Promise<void> {
  const pictures = [...PLATES, ...SPRITES, ...TILES, ...GROUNDS, ...POOLS, GLOW, ...BACKDROPS];
  const wanted = pictures.filter(
    ({ path }) => words.length === 0 || words.some((word) => path.includes(word)),
  );
  for (const [index, picture] of wanted.entries()) {
    writePublic(picture.path, await picture.make());
    showProgress('terrain', index + 1, wanted.length);
  }
}
