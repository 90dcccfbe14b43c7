/*
 * Made-up heights and streams with known answers test the outlines and the detours, and seeded
 * fields then test the water that comes of them. The first two tests allow for some error, since
 * heights are measured on a grid and lines run in steps; the last allows no wet thing at all.
 */
import { expect, it } from 'vitest';
import { TAU, times } from '../../../game/core/numbers';
import { randomStream } from '../../../game/core/rng';
import { distance, type Round, type Spot } from '../../../game/meta/world/field';
import { regionField } from '../../../game/meta/world/region-field';
import { REGIONS } from '../../../game/meta/world/regions';
import type { Pen } from '../../fx2d/canvas';
import { ledPast } from './explore-detours';
import { heightAt, measureHeights, traceAbove } from './explore-heights';
import { lyingWell, wadingIn } from './explore-relief';

const FIELD = { W: 600, H: 600 };

/** Adds up what a pen would fill: an outline that runs the other way round is a hole. */
function areaAbove(heightOf: (spot: Spot) => number): number {
  const outlines: Spot[][] = [];
  const pen = {
    moveTo: (x: number, y: number) => outlines.push([{ x, y }]),
    lineTo: (x: number, y: number) => outlines[outlines.length - 1].push({ x, y }),
    closePath() {},
  };
  traceAbove(pen as unknown as Pen, measureHeights(FIELD, heightOf), 0);
  const areas = outlines.map((outline) =>
    outline.reduce((sum, { x, y }, corner) => {
      const next = outline[(corner + 1) % outline.length];
      // The sign of each sum follows the direction of its outline, so a hole subtracts itself. For
      // the crater, about 70,686 less 20,106 leaves 50,580.
      return sum + (x * next.y - next.x * y) / 2;
    }, 0),
  );
  return areas.reduce((sum, area) => sum + area, 0);
}

it('draws the line around all high land, and around what is low within it', () => {
  const middle = { x: 300, y: 300 };
  const hill = (spot: Spot) => 150 - distance(spot, middle);
  // High land is a ring here: the height is -80 in the middle, and 0 at distances of 80 and 150.
  const crater = (spot: Spot) => Math.min(hill(spot), distance(spot, middle) - 80);
  expect(areaAbove(hill) / (Math.PI * 150 ** 2)).toBeCloseTo(1, 1);
  expect(areaAbove(crater) / (Math.PI * (150 ** 2 - 80 ** 2))).toBeCloseTo(1, 1);
  expect(heightAt(measureHeights(FIELD, hill), { x: 333, y: 300 })).toBeCloseTo(117, 0);
});

it('leads a stream past a rock, and the one that runs into it along', () => {
  const across = { width: 60, line: times(68, (step) => ({ x: 9 * step, y: 300 })) };
  // It ends at y = 297, just short of the line at 300 that it runs into.
  const tributary = { width: 40, line: times(34, (step) => ({ x: 306, y: 9 * step })) };
  const rock: Round = { x: 300, y: 310, r: 50 };
  const [main, joining] = ledPast([across, tributary], [rock]);
  // Half the stream's width and the rock's radius make 80, of which 76 must be kept.
  expect(Math.min(...main.line.map((spot) => distance(spot, rock)))).toBeGreaterThan(0.95 * (30 + rock.r));
  const mouth = joining.line[joining.line.length - 1];
  // Nearer than half the main stream's width, the mouth still lies in its water.
  expect(Math.min(...main.line.map((spot) => distance(spot, mouth)))).toBeLessThan(30);
});

it.each(['verdant', 'tidereef'] as const)('keeps chests, trees and what is strewn about dry in %s', (id) => {
  for (const seed of times(12, (index) => index + 1)) {
    const lead = { sp: 'voltfox', stage: 1, lvl: 5 } as const;
    const field = { id, ...regionField(REGIONS[id], lead, randomStream(seed), 'never') };
    const isWet = wadingIn(field);
    const onLand = field.obstacles.filter(({ kind }) => !kind.startsWith('reef'));
    expect([...onLand, ...field.chests, field.me, ...lyingWell(field.decos, field)].filter(isWet)).toEqual(
      [],
    );
    const isAnyWet = times(360, (step) => (step / 360) * TAU).some((angle) =>
      isWet({ x: 750 + 500 * Math.cos(angle), y: 750 + 500 * Math.sin(angle) }),
    );
    // Without any water, the check for dry things would pass and prove nothing.
    expect(isAnyWet).toBe(true);
  }
});
