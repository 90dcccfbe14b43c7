// @vitest-environment happy-dom
import { Scene } from 'three';
import { describe, expect, test } from 'vitest';
import { mapValues } from '../../../../game/core/records';
import { SPECIES_IDS, type SpeciesId } from '../../../../game/rules/creatures';
import { basicAim, blankInput, createDuel, step } from '../../../../game/sim';
import { AimGuides, type AimInputState } from './aim-guides';
import { probeAttack } from './attack-probe';
import { ATTACK_TABLE } from './attack-table';
import { guidePrims } from './guide-prims';
import { type GuideContext, type GuidePrim, travel } from './guide-sketch';
import { MECHANIC_GUIDES } from './mechanic-guides';
import { reachShare } from './pointer-reach';
import { SHAPE_GUIDES } from './shape-guides';
import { superFootprint } from './super-footprints';

const CONTEXT: GuideContext = {
  attack: {},
  aim: 0,
  aimDist: 1,
  manual: true,
  hero: { x: 1000, y: 1000, r: 22 },
  arena: { W: 2000, H: 2000 },
  clock: 0,
};

/** Two fighters on open ground, the second 250 to the right of the first. */
function duel(sp: SpeciesId, foeSp: SpeciesId = 'thornstag') {
  const state = createDuel({
    seed: 'aim',
    mapId: 'coliseum',
    players: [
      { sp, lvl: 1 },
      { sp: foeSp, lvl: 1 },
    ],
  });
  const [hero, foe] = state.fighters;
  Object.assign(state.arena, { obstacles: [], bushes: [] });
  Object.assign(hero, { x: state.W / 2 - 300, y: state.H / 2, aim: 0 });
  Object.assign(foe, { x: hero.x + 250, y: hero.y });
  return { state, hero, foe };
}

function pointsOf(prim: GuidePrim) {
  return prim.k === 'seg' ? [prim.from, prim.to] : [prim.at];
}

function reachOf(prims: GuidePrim[]): number {
  return Math.max(...prims.flatMap(pointsOf).map(({ x, y }) => Math.hypot(x, y)));
}

describe('attack guides', () => {
  test('every species has a rule of its own', () => {
    const without = SPECIES_IDS.filter((sp) => {
      const { mechanic = '', shape = '' } = basicAim(sp, true) ?? {};
      return !(mechanic ? mechanic in MECHANIC_GUIDES : shape in SHAPE_GUIDES);
    });
    expect(without).toEqual([]);
  });

  test('every rule draws something finite, even without parameters', () => {
    const drawings = [
      ...Object.keys(SHAPE_GUIDES).map((shape) => [shape, guidePrims(shape, CONTEXT)] as const),
      ...Object.keys(MECHANIC_GUIDES).map(
        (mechanic) => [mechanic, guidePrims('', { ...CONTEXT, attack: { mechanic } })] as const,
      ),
    ];
    expect(drawings.filter(([, prims]) => !Number.isFinite(reachOf(prims))).map(([key]) => key)).toEqual([]);
    expect(travel(1 / 30, 540)).toBe(0);
  });

  const straight = [
    'surge',
    'chain',
    'markshot',
    'tetherlash',
    'puddle',
    'shotgun',
    'pressure',
    'gallop',
    'rearlance',
    'gravwell',
  ];
  test.each(SPECIES_IDS.filter((sp) => straight.includes(basicAim(sp, true)?.mechanic ?? '')))(
    "%s's guide ends where its shot does",
    (sp) => {
      const { state, hero, foe } = duel(sp);
      foe.y -= 600;
      const origin = { x: hero.x, y: hero.y };
      const prims = guidePrims('', { ...CONTEXT, attack: basicAim(sp, true) ?? {}, hero, arena: state });
      let flown = 0;
      let lastFired = 0;
      for (let tick = 0; tick < 150; tick++) {
        step(state, [{ ...blankInput(), aim: 0, manualAim: true, fire: tick === 40 }, blankInput()]);
        if (tick === 40) lastFired = state.nextPid; // What a shot splashes into is not part of its guide.
        for (const { id, x, y } of state.projectiles)
          if (id < lastFired) flown = Math.max(flown, Math.hypot(x - origin.x, y - origin.y));
      }
      expect(reachOf(prims)).toBeCloseTo(flown, 0);
    },
  );

  test.each([
    [{ manual: true, aimDist: 0 }, 60],
    [{ manual: true, aimDist: 0.5 }, 105],
    [{ manual: false, foeDist: 90 }, 90],
    [{ manual: false, foeDist: 900 }, 150],
  ])('an ice wall aimed with %o lands at %i', (aiming, distance) => {
    const prims = guidePrims('', { ...CONTEXT, ...aiming, attack: { mechanic: 'icewall' } });
    expect(prims.find(({ k }) => k === 'disc')).toMatchObject({ at: { x: expect.closeTo(distance) } });
  });

  test('a bouncing guide stays inside the arena and ends at its last allowed wall', () => {
    const corridor = { ...CONTEXT, hero: { x: 100, y: 1000, r: 22 }, arena: { W: 200, H: 2000 } };
    const corners = guidePrims('bounce', corridor).flatMap((prim) => (prim.k === 'seg' ? [prim.to.x] : []));
    expect([...new Set(corners)]).toEqual([92, -92]);
  });
});

test('the advantage lock lingers for a moment, and nothing is drawn without aiming', () => {
  const { state, hero, foe } = duel('embergecko');
  const guides = new AimGuides(new Scene());
  const input: AimInputState = {
    localAiming: true,
    manual: true,
    localAim: 0,
    localAimDist: 1,
    superAiming: false,
  };
  const shapesAt = (clock: number, change: Partial<AimInputState> = {}) => {
    guides.update({ state, hero, at: hero, clock, yaw: 0 }, { ...input, ...change });
    return guides.marks.shown;
  };
  foe.x = hero.x + 120;
  const locked = shapesAt(0);
  foe.y += 400;
  expect(shapesAt(0.1)).toBe(locked);
  expect(shapesAt(0.2)).toBeLessThan(locked);
  expect([shapesAt(0.3, { localAiming: false }), shapesAt(0.3, { superAiming: true })]).toEqual([0, 0]);
});

test('the probe tells a spread from a single shot', () => {
  const spreadOf = (mechanic: string) => {
    const [sp] = SPECIES_IDS.filter((id) => basicAim(id, true)?.mechanic === mechanic);
    return probeAttack({ sp, stage: 0 }).spread;
  };
  expect(spreadOf('shotgun')).toBeGreaterThan(0.4);
  expect(spreadOf('markshot')).toBe(0);
});

test('the table is as new as the attacks (else: npm run forge -- creatures attacks)', () => {
  for (const sp of SPECIES_IDS) {
    const measured = ([0, 1, 2] as const).map((stage) =>
      mapValues(probeAttack({ sp, stage }), (value) => expect.closeTo(value, 1)),
    );
    expect(ATTACK_TABLE[sp], sp).toEqual(measured);
  }
});

test("a super's warning lies on the nearest fighter, or ahead when nobody is near", () => {
  const { state, hero, foe } = duel('thornraven');
  const discs = superFootprint(hero, state.fighters, true);
  expect(discs).toHaveLength(4);
  expect(discs[0]).toEqual({ kind: 'disc', x: foe.x, y: foe.y, radius: 85 });
  foe.x += 1000;
  expect(superFootprint(hero, state.fighters, false)[0]).toMatchObject({ x: hero.x + 190, radius: 90 });
});

test.each([
  ['boulderawk', 150],
  ['boulderawk', 250],
  ['pyroclast', 200],
  ['celestdragon', 200],
] as const)("%s's attack comes down under a cursor %i away", (sp, distance) => {
  const { state, hero, foe } = duel(sp);
  foe.y += 2000;
  const inputs = [
    { ...blankInput(), aim: 0, manualAim: true, aimDist: reachShare(hero, distance) },
    blankInput(),
  ];
  const landings = new Set<number>();
  for (let count = 0; count < 120; count++) {
    inputs[0].fire = count === 60;
    step(state, inputs);
    for (const { x } of state.effects.filter((effect) => effect.kind === 'zone')) landings.add(x - hero.x);
  }
  expect(Math.min(...[...landings].map((landing) => Math.abs(landing - distance)))).toBeLessThan(15);
});
