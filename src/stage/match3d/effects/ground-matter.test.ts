/*
 * Raises one puff of dust on a snowy and on an earthen arena and compares the colours that reach
 * the sprite buffer.
 */
import { Group } from 'three';
import { expect, it } from 'vitest';
import { arenaLook } from '../looks';
import { groundMatter } from './ground-matter';
import { colorOf } from './kits';
import { shownSprites } from './testing/shown';
import { VfxSystem } from './vfx-system';

it('feet raise snow on snow, and earth elsewhere', () => {
  const raisedOn = (map: 'mirror' | 'canyons') => {
    const vfx = new VfxSystem(new Group());
    vfx.ground = groundMatter(arenaLook(map));
    vfx.dust(0, 0, 1);
    // A step of zero seconds, so that the puff is read before it ages.
    vfx.update(0);
    const [{ r, g, b }] = shownSprites(vfx.norm);
    return { r, g, b };
  };
  const { r, g, b } = colorOf(0xffffff);
  expect(raisedOn('mirror')).toEqual({ r, g, b });
  const earth = raisedOn('canyons');
  // The floor's tint is mixed into earth, so only its warmth is checked, not an exact colour.
  expect(earth.r).toBeGreaterThan(1.3 * earth.b);
});
