/*
 * Runs the projectile renderer frame by frame against a real effects system and reads the outcome
 * back from the particle buffers, the streak layer and the danger marks. Each case builds a fresh
 * gallery, feeds it lists of made-up shots, and ends a shot by leaving it out of the next list.
 * The renderer catches errors in draws and only reports them, so cases that care clear the shared
 * report first and look at it afterwards. Two cases skip the stage and check just how a look or a
 * draw is chosen.
 */
import { Group } from 'three';
import { assert, describe, expect, it, vi } from 'vitest';
import { report } from '../../../../game/core/report';
import { isSpeciesId, type SpeciesId } from '../../../../game/rules/creatures';
import { blankShot, type Projectile } from '../../../../game/sim';
import { rectangleOutline } from '../../../kit3d/geometry';
import { HitFit } from '../fit/hit-fit';
import { BODY_SEEDS } from '../particles/particle';
import { INKED_FROM_ALPHA } from '../particles/shader';
import { atlasIndex, CELL_KINDS, KINDS_OF_CELLS } from '../particles/sprites';
import { EffectsDriver, FRAME, stageMove } from '../testing/effects-driver';
import { allFinite, shownSprites, shownStones } from '../testing/shown';
import { SHAPE_LOOKS } from './look-tables';
import { projectileLook } from './looks';
import { PROJECTILE_FX, projectileFxFor } from './registry';
import { STREAK_CAPACITY } from './streaks';

/** As an online match rebuilds it: no life, no arc, no timers. */
const shot = (more: Partial<Projectile>): Projectile => ({
  ...blankShot(),
  id: 1,
  x: 500,
  y: 500,
  vx: 400,
  type: 'fire',
  ...more,
});

function gallery(species: SpeciesId) {
  const scene = new Group();
  const { vfx, shots } = new EffectsDriver(stageMove(species, 'attack', 0, 300).state, scene);
  // The shots come before the system, as their draws fill what the system then updates. The clock
  // stays at 1, so only ages and waiting times move on.
  const frame = (list: Projectile[]) => {
    shots.update(list, FRAME, 1);
    vfx.update(FRAME);
  };
  return { scene, vfx, shots, frame };
}

/**
 * A key without a shape, such as a species alone, is tried with 'ball' below.
 */
const EVERY_LOOK = [
  ...Object.keys(PROJECTILE_FX),
  ...Object.keys(SHAPE_LOOKS).map((shape) => `irongrove:${shape}`),
];

it.each(EVERY_LOOK)('%s shows in flight and at its end without the fields that online shots lack', (key) => {
  const [species, shape = 'ball'] = key.split(':');
  assert(isSpeciesId(species));
  const { scene, vfx, shots, frame } = gallery(species);
  report.clear();
  // A host may send any number as an id.
  const ids = [1, -2.5, 1e308];
  // The renderer turns these ids into small whole numbers for the draws, -2.5 into 3 for instance,
  // but tells the shots apart by the ids as sent.
  for (let frames = 0; frames < 14; frames++) frame(ids.map((id) => shot({ id, shape })));
  const visible = vfx.buffers.flatMap(shownSprites).filter(({ size, alpha }) => size > 8 && alpha > 0.2);
  // Any of the three is enough, since a look may consist of a streak or a mark on the ground
  // without a notable sprite.
  expect(visible.length + shots.streaks.layer.count + vfx.zones.dangers.places.count).toBeGreaterThan(0);
  expect(allFinite(scene)).toBe(true);
  // An empty list ends all three shots, which runs their impacts too.
  frame([]);
  expect([allFinite(scene), report.list()]).toEqual([true, []]);
});

describe.each([0, 1, 2, 3, 4, 5, 6, 7])('flying along %d eighths of a turn', (eighths) => {
  // On screen the depth shrinks by the sine of 62 degrees, about 0.88, and a larger y lies lower.
  // One eighth of a turn on the ground thus appears as about -41 degrees.
  const heading = (eighths * Math.PI) / 4;
  const flight = { vx: 400 * Math.cos(heading), vy: 400 * Math.sin(heading) };
  // The camera stands at the larger y and looks down at 62 degrees.
  const onScreen = Math.atan2(-Math.sin(heading) * Math.sin((62 * Math.PI) / 180), Math.cos(heading));

  it('a streak, an upright crescent, a flat one and a muzzle flash all point that way', () => {
    const { vfx, shots, frame } = gallery('blazelion');
    vfx.muzzle(0, 0, heading, 'water');
    frame([
      shot({ shape: 'swipe', ...flight }),
      shot({ id: 2, shape: 'howl', ...flight }),
      shot({ id: 3, shape: 'spit', ...flight }),
    ]);
    const turnOf = (buffer: typeof vfx.add, sprite: string) =>
      shownSprites(buffer).find(({ cell }) => cell === atlasIndex(sprite))?.turn ?? Number.NaN;
    // Numbers 4 to 6 of a streak are its axis, with height in the middle, so the game's y is the
    // last of them.
    const axis = shots.streaks.layer.data.subarray(4, 7);
    // The slash sprite is turned a quarter away from where it points, hence the added half pi. The
    // flat one is compared with the heading on the ground, the upright one with the heading on
    // screen.
    const errors = [
      Math.atan2(axis[2], axis[0]) - heading,
      turnOf(vfx.bodiesAdd, 'slash_02') + Math.PI / 2 - onScreen,
      turnOf(vfx.flatAdd, 'slash_02') + Math.PI / 2 - heading,
      turnOf(vfx.add, 'muzzle_02') - onScreen,
    ];
    // The cosine is 1 for a whole turn as well, so angles that wrap around still pass. A sprite
    // that was not found gives NaN and fails.
    expect(errors.map(Math.cos)).toEqual(errors.map(() => expect.closeTo(1, 4)));
  });
});

it("draws a foe's shot when the player's own have used up all streaks and particles", () => {
  const { vfx, shots, frame } = gallery('irongrove');
  for (let left = 4000; left > 0; left--) vfx.emit({ life: 9, startSize: 1 });
  const own = Array.from({ length: STREAK_CAPACITY + 9 }, (_, id) => shot({ id, shape: 'spit' }));
  // The foe's shot stands last in the list, yet its x of 77 must be in the first streak: others'
  // shots are drawn first.
  frame([...own, shot({ id: 999, shape: 'spit', ownerIdx: 1, x: 77 })]);
  expect([shots.streaks.layer.count, shots.streaks.layer.data[0]]).toEqual([STREAK_CAPACITY, 77]);
  expect(shownSprites(vfx.bodiesAdd).some(({ x }) => x === 77)).toBe(true);
});

it.each([
  'blazelion:swipe',
  'tidewolf:boomerang',
  'mudgolem:lob',
  'krakling:ink',
  'voidwyrm:rift',
  'gravemoss:spore',
  'emberveil:veil',
  'swampserpent:swampshot',
])("a foe's %s has a red rim, and the own has none", (key) => {
  const [species, shape] = key.split(':');
  assert(isSpeciesId(species));
  const { vfx, shots, frame } = gallery(species);
  // The renderer looks up the draw by the owner's species, so the foe has to be of that species as
  // well.
  for (const fighter of vfx.state?.fighters ?? []) fighter.sp = species;
  const [own, foes] = [0, 1].map((ownerIdx) => {
    for (let frames = 0; frames < 14; frames++) frame([shot({ id: ownerIdx, shape, ownerIdx, r: 9 })]);
    // Only firm sprites that are opaque enough to be inked count; soft glows have no rim to look
    // for.
    const lined = [vfx.bodiesNorm, vfx.bodiesAdd]
      .flatMap(shownSprites)
      .filter(({ cell, alpha }) => KINDS_OF_CELLS[cell] < CELL_KINDS.soft && alpha >= INKED_FROM_ALPHA);
    // A streak takes twelve numbers, and the last is 1 for a foe's.
    const streaks = Array.from(
      { length: shots.streaks.layer.count },
      (_, index) => shots.streaks.layer.data[12 * index + 11],
    );
    return [...lined.map(({ seed }) => Number(seed === BODY_SEEDS.rim)), ...streaks];
  });
  expect(foes).toContain(1);
  expect(own).not.toContain(1);
  // All rims come before all bodies, or they would cross what they surround.
  const seeds = shownSprites(vfx.bodiesNorm).map(({ seed }) => seed);
  expect(seeds).toEqual(seeds.toSorted((one, other) => one - other));
});

it('ends a shot that is missing for one frame, and meets it anew', () => {
  const { vfx, shots, frame } = gallery('irongrove');
  frame([shot({ shape: 'blaze' })]);
  frame([]);
  // The ring comes from the impact, which proves that the gap of one frame ended the shot.
  expect(vfx.rings.pool.count).toBe(1);
  frame([shot({ shape: 'blaze' })]);
  expect(shots.born).toBe(2);
});

it('reports a failing draw once, and goes on with the plain look', () => {
  const { vfx, shots, frame } = gallery('krakling');
  report.clear();
  // Parsing a lone brace throws, which stands for any fault inside a draw.
  const draw = vi
    .spyOn(PROJECTILE_FX['krakling:ink'] as { draw(): void }, 'draw')
    .mockImplementation(() => JSON.parse('{'));
  frame([shot({ shape: 'ink' })]);
  // These switches are shared by all shots, so they must be down again although the draw never
  // finished.
  expect([HitFit.on, vfx.add.priority, vfx.litter]).toEqual([false, false, false]);
  frame([shot({ shape: 'ink' })]);
  // The second frame adds no report because the shot has lost its own draws. The one streak is its
  // plain look.
  expect([report.list().length, shots.streaks.layer.count]).toEqual([1, 1]);
  // The registry is shared with the cases below, so the real draw has to come back.
  draw.mockRestore();
});

// Columns: species, fields, expected body, expected end. For an unknown shape the speed decides:
// 900 gives a beam, 5 something that lies on the ground.
it.each([
  ['mudgolem', { shape: 'lob' }, 'orb', 'thud'],
  ['mudgolem', { shape: 'lob', useHeightArc: true }, 'lob', 'crater'],
  ['voltfox', { shape: 'bounce' }, 'bolt', 'zap'],
  ['tidewolf', { shape: 'ball', wave: true }, 'wave', 'none'],
  ['', { shape: 'unheard', vx: 900, type: 'ice' }, 'beam', 'shatter'],
  ['', { shape: 'unheard', vx: 5, type: 'ice' }, 'ground', 'none'],
])('the look of %s %o is %s', (species, fields, body, impact) => {
  expect(projectileLook(shot(fields), species)).toMatchObject({ body, impact });
});

it("falls back on the species' own draw, for super shots too", () => {
  expect(projectileFxFor('briarwing', 'ball', true)).toBe(PROJECTILE_FX.briarwing);
  expect(projectileFxFor('blazelion', 'ball', false)).toBeUndefined();
});

it('ice stands on open ground only, and under a wall a foe still sees its plate', () => {
  const { vfx, frame } = gallery('frostbear');
  assert(vfx.state);
  const poly = [...rectangleOutline({ x: 500, y: 500 }, 60, 60)];
  // The wall reaches around the first shot at 500 but not as far as the second at 700.
  const obstacles = [{ kind: 'wall' as const, x: 500, y: 500, r: 60, poly }];
  vfx.state.arena = { obstacles, bushes: [], water: [] };
  vfx.state.fighters[1].sp = 'frostbear';
  const standing = { shape: 'stomp', vx: 0, ownerIdx: 1 };
  frame([shot(standing), shot({ id: 2, x: 700, ...standing })]);
  const { items, count } = vfx.zones.dangers.places;
  const [onWall, onGround] = [500, 700].map((place) => {
    // The two places are 200 apart, so with a reach of 60 no piece is counted for both.
    const near = (pieces: { x: number }[]) => pieces.filter(({ x }) => Math.abs(x - place) < 60).length;
    return { plates: near(items.slice(0, count)), ice: near(shownStones(vfx.ice.layer)) };
  });
  expect(onWall).toEqual({ plates: 1, ice: 0 });
  expect(onGround).toEqual({ plates: 1, ice: 1 });
});
