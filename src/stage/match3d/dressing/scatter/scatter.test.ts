/*
 * Lays out the scatter on compiled arenas, builds props, floor shapes and motes one at a time, and
 * holds the results against plain numbers. The layout tests start a match through createDuel,
 * because a layout reads both the arena and the seed from the match state. The builder tests
 * append to an empty part list or a fresh GroundBuffer and measure what was built. Seeds are fixed
 * throughout, so a failure comes back on the next run.
 */
import { Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { compile } from '../../../../game/arenas';
import type { MapId } from '../../../../game/arenas/ids';
import { entriesOf } from '../../../../game/core/records';
import { randomStream } from '../../../../game/core/rng';
import { createDuel } from '../../../../game/sim';
import { distanceBetween, type FormationPart, signedDistance } from '../../../kit3d/geometry';
import { AMBIENT_MOTES } from '../../looks';
import { landmarkOccluders } from '../ground/ground-detail';
import { measure } from '../kits/shaping';
import { calmed } from './calm';
import { compositionString, MAP_COMPOSITION } from './compositions';
import { buildRimFormation } from './floor-shapes';
import { GroundBuffer } from './ground-buffer';
import { cachedMapScatter, layoutMapScatter } from './layout';
import { buildAmbientMotes } from './motes';
import { sightUniforms, watchFighters } from './solids';
import { buildStoryProp } from './story-props';

const PLAYERS = [0, 1].map((team) => ({ sp: 'blazelion' as const, lvl: 1, team }));
const matchOn = (mapId: MapId, seed = 1) => createDuel({ seed, players: PLAYERS, mapId });
/**
 * The letters expected for each map, in order. A landmark's `k` is an index into this string, so
 * on passes a `k` of 2 means 'p'; moving a letter changes what existing indexes stand for.
 */
const STRINGS = {
  canyons: 'sapjjwu',
  mirror: 'csjhjrbyzu',
  bramble: 'tpggoyz',
  rubble: 'lsbhjvd',
  coliseum: 'kpaffnyzqyzwu',
  hollow: 'mcmmmz',
  passes: 'sapnjjjbwqwyzu',
};

describe('the layout', () => {
  it.each(entriesOf(STRINGS))('of %s keeps off walls, water, bushes and spawns', (mapId, letters) => {
    const composition = MAP_COMPOSITION[mapId];
    expect(composition && compositionString(composition)).toBe(letters);
    const state = matchOn(mapId);
    const { obstacles, ponds = [], bushes } = state.arena;
    const outlines = [...obstacles.flatMap(({ poly }) => (poly ? [poly] : [])), ...ponds];
    const pieces = layoutMapScatter(mapId, state, 'high', true);
    // Signed distance is negative outside an outline: a piece 60 units from a wall gives -60 and
    // passes, while one 30 units away gives -30 and counts as misplaced. Bushes are circles, so
    // their radius is added to the gap.
    const misplaced = pieces.filter(
      (piece) =>
        outlines.some((outline) => signedDistance(piece.x, piece.y, outline) > -43.9) ||
        bushes.some((bush) => distanceBetween(bush, piece) < bush.r + 25.9) ||
        compile(mapId)?.spawns.some((spawn) => distanceBetween(spawn, piece) < 149.9),
    );
    // Comparing with an empty list, not a count, makes a failure print the offending pieces.
    expect(misplaced).toEqual([]);
    expect(pieces.map(({ kind }) => kind)).toEqual(expect.arrayContaining(['stand', 'debris', 'lm']));
    expect(layoutMapScatter(mapId, state, 'low', true).length).toBeLessThan(0.7 * pieces.length);
  });

  it('follows the match seed when dressed, and is sprites alone whatever the seed when plain', () => {
    // Each call starts a new match, so equal layouts come from equal seeds and not from a shared
    // state object.
    const layout = (seed: number, dressed: boolean) =>
      layoutMapScatter('passes', matchOn('passes', seed), 'medium', dressed);
    expect(layout(7, true)).toEqual(layout(7, true));
    expect(layout(8, true)).not.toEqual(layout(7, true));
    expect(layout(8, false)).toEqual(layout(7, false));
    expect(new Set(layout(7, false).map(({ kind }) => kind))).toEqual(new Set(['react', 'stand', 'flat']));
    expect(layoutMapScatter('oasis', matchOn('oasis'), 'high', true)).toEqual([]);
  });

  it.each(['canyons', 'rubble', 'hollow'] as const)('leaves the lanes of %s clear', (mapId) => {
    const state = matchOn(mapId);
    const walls = state.arena.obstacles.flatMap(({ poly }) => (poly ? [poly] : []));
    // Pieces of kind 'gd' are shapes painted on the ground, which block no lane.
    const shown = cachedMapScatter(mapId, state, 'high', true).filter(({ kind }) => kind !== 'gd');
    // Guards the next check, which an empty layout would pass without proving anything.
    expect(shown.length).toBeGreaterThan(20);
    // A piece fails when it is more than 57 units from every wall, so whatever stands must keep
    // close to at least one.
    expect(shown.filter(({ x, y }) => walls.every((wall) => signedDistance(x, y, wall) < -57))).toEqual([]);
  });

  it('is not taken over from the match before, and the floor shades the landmarks that really stand', () => {
    // Both rounds use the same map with another seed. A cache that went by the map alone would
    // hand the second round the pieces of the first.
    for (const seed of [1, 2]) {
      const state = matchOn('bramble', seed);
      const [shade] = landmarkOccluders('bramble', state, 'high', 1);
      const pieces = cachedMapScatter('bramble', state, 'high', true);
      expect(pieces).toEqual(calmed(layoutMapScatter('bramble', state, 'high', true), state));
      expect(pieces).toContainEqual(expect.objectContaining({ kind: 'lm', x: shade.x, y: shade.y }));
    }
  });

  it('tells other stories for other seeds, and caps the costly landmarks', () => {
    // Without walls, bushes or water there is ample room, so a missing story cannot be blamed on a
    // lack of sites.
    const openGround = { W: 3000, H: 2000, arena: { obstacles: [], bushes: [], water: [] } };
    const lettersOf = (mapId: 'passes' | 'hollow', seed: number) =>
      layoutMapScatter(mapId, { ...openGround, seed }, 'low', true).flatMap(({ kind, k }) =>
        kind === 'lm' ? STRINGS[mapId][k] : [],
      );
    // The seeds of one turn leave the same remainder by three: turn 0 takes 3, 6 and so on up to
    // 18, turn 1 takes 4 to 19. A story is picked by that remainder, so six matches must agree on
    // a single one of the cart (w), the tent (y) and the cairn (u).
    const told = [0, 1, 2].map((turn) => {
      const letters = [3, 6, 9, 12, 15, 18].flatMap((seed) => lettersOf('passes', seed + turn));
      return [...new Set(letters.filter((letter) => 'wyu'.includes(letter)))];
    });
    expect(told).toEqual([['w'], ['y'], ['u']]);
    expect(lettersOf('hollow', 1)).toHaveLength(6);
  });
});

it('every prop of every map stands at its place in about its size', () => {
  // At the origin and at size 100, the measured numbers read as percentages of the prop's size.
  const order = {
    x: 0,
    y: 0,
    size: 100,
    yaw: 1,
    palette: { lo: 0, hi: 0xffffff, top: 0 },
    brightness: 1,
    detail: 0,
  };
  for (const letter of new Set(Object.values(STRINGS).join(''))) {
    const parts: FormationPart[] = [];
    buildStoryProp(parts, randomStream(1), letter, order);
    const { radius, bottom, top } = measure(parts);
    // The letter sits in both arrays so that a failure names the prop. A letter without a recipe
    // adds no parts, so there would be no real height to measure.
    expect([letter, radius < 100, bottom <= 2, top > 2 && top < 130]).toEqual([letter, true, true, true]);
  }
});

it('every floor shape is whole triangles around its centre', () => {
  for (let shape = 0; shape <= 13; shape++) {
    const buffer = new GroundBuffer();
    buildRimFormation(buffer, randomStream(1), shape, {
      x: 0,
      y: 0,
      radius: 100,
      rotation: 1,
      c1: 0xff0000,
      c2: 0xff,
      alpha: 0.5,
    });
    const { radius } = measure([buffer.toGeometry()]);
    // Positions are flat numbers, three to a corner and nine to a triangle; any remainder means a
    // triangle was left incomplete.
    expect([
      shape,
      buffer.p.length % 9,
      radius > 60 && radius < 320,
      buffer.c.every(Number.isFinite),
    ]).toEqual([shape, 0, true, true]);
  }
});

it('glints need a landmark, and motes carry their mode', () => {
  const modesWith = (landmarks: { x: number; y: number; w: number }[]) => {
    const buffer = new GroundBuffer();
    for (const layer of AMBIENT_MOTES.mirror ?? [])
      buildAmbientMotes(buffer, layer, { W: 2000, H: 1000, margin: 220, landmarks }, randomStream(1));
    // Takes one packed value out of each run of 48 numbers. The mode sits in the tens, so a value
    // of 52 reads as mode 5.
    return buffer.m.filter((_, at) => at % 48 === 1).map((packed) => Math.round(packed / 10));
  };
  const falling = new Array(80).fill(1);
  // A glint has twice the triangles of a mote.
  const glints = new Array(2 * 14).fill(5);
  expect(modesWith([])).toEqual(falling);
  expect(modesWith([{ x: 500, y: 500, w: 200 }])).toEqual([...falling, ...glints]);
});

it('landmarks open for those who may be seen, and never give a hidden foe away', () => {
  const sight = sightUniforms();
  const at = (x: number, more = {}) => ({ x, y: 0, alive: true, team: 1, ...more });
  // The first fighter is on the hero's own team and is seen though hidden. Among the foes, the
  // open one and the revealed one count, while the hidden one and the dead one do not.
  watchFighters(sight, [
    at(0, { team: 0, hidden: true }),
    at(1),
    at(2, { hidden: true }),
    at(3, { hidden: true, reveal: true }),
    at(4, { alive: false }),
  ]);
  // The uniform array keeps its full length, so just the first uSeenCount entries mean anything. A
  // fighter's ground y arrives as the vector's z, with the chest height of 30 between.
  expect(sight.uSeen.value.slice(0, sight.uSeenCount.value)).toEqual(
    [0, 1, 3].map((x) => new Vector3(x, 30, 0)),
  );
});
