/*
 * Runs the planner for every species at stage 1 and checks what its plans report, then checks that
 * the two preview cameras agree on where a point is. Failures are compared as lists, so a broken
 * plan shows up by name or in full instead of as a bare false.
 */
import { PerspectiveCamera, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { SPECIES_IDS } from '../../../../game/rules/creatures';
import { reframe } from '../framing/footprint';
import { PreviewCameras } from './cameras';
import { planPreview } from './plan';

const plansOf = (kind: 'basic' | 'super') => SPECIES_IDS.map((sp) => planPreview({ sp, stage: 1, kind }));

it('finds a distance at which each basic attack lands, by way of the wall where it bounces', () => {
  const plans = plansOf('basic');
  // Thorns hurt over time, without a hit.
  expect(plans.filter(({ ok, hitDummy }) => !ok || !hitDummy).map(({ mechanic }) => mechanic)).toEqual([
    'thornwall',
  ]);
  // A plan keeps its extra dummies only when one was hit, so none may have extras and no hit.
  expect(plans.filter(({ extras, hitExtra }) => extras.length > 0 && hitExtra === 0)).toEqual([]);
  expect(plans.some(({ bounce }) => bounce)).toBe(true);
});

it('casts every super, by name', () => {
  expect(plansOf('super').filter(({ ok, title }) => !ok || !title)).toEqual([]);
});

it.each([0, 0.5, 1])('at blend %f, a place of the simulation is seen where the viewer has it', (blend) => {
  const home = new PerspectiveCamera(22, 1, 0.1, 200);
  home.position.set(-8, 3, 10);
  home.lookAt(0, 0, 0);
  reframe(home, 2, 3, 0.1, -0.5);
  const cameras = new PreviewCameras();
  cameras.place(home, { aspect: 2, fov: 22, heightV: 1.8, u: 0.02, fwd: 300, lat: 40 }, blend, {
    x: 900,
    y: 700,
  });
  // A new vector each time, because project() overwrites the one it is called on.
  const inViewer = () => new Vector3(-0.8, 1, 6);
  const seen = inViewer().project(cameras.view);
  // 1200 is 900 + 300 and 740 is 700 + 40: the point at the plan's full reach from the attacker.
  expect(new Vector3(1200, 50, 740).project(cameras.effects).distanceTo(seen)).toBeLessThan(1e-6);
  if (blend === 0) expect(inViewer().project(home).distanceTo(seen)).toBeLessThan(1e-6);
  if (blend === 1) expect(Math.max(Math.abs(seen.x), Math.abs(seen.y))).toBeLessThan(1);
});
