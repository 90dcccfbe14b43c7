import { expect, test } from 'vitest';
import type { SpeciesId } from '../../../game/rules/creatures';
import { wrapAngle } from '../../kit3d/rates';
import { ThreeQuarterView } from './three-quarter';

const DT = 1 / 60;
const degrees = (angle: number) => (angle * 180) / Math.PI;

/** Faces the viewer at 0 and its own left at 90; answers how body and head are drawn, once it has settled. */
function drawn(sp: SpeciesId, turned: number): { body: number; head: number } {
  const view = new ThreeQuarterView(sp);
  const facing = Math.PI / 2 - (turned * Math.PI) / 180;
  for (let frame = 0; frame < 120; frame++) view.step(facing, false, DT);
  return { body: turned + degrees(view.body), head: turned + degrees(view.body + view.head) };
}

test('each shows its face from every side, and its body stays near the true direction', () => {
  expect(drawn('blazelion', 0).head).toBeCloseTo(0, 1);
  for (let turned = 15; turned < 180; turned += 15) {
    const { body, head } = drawn('blazelion', turned);
    expect(turned - body).toBeLessThanOrEqual(30);
    expect(head).toBeLessThan(95);
    expect(drawn('blazelion', -turned).head).toBeCloseTo(-head, 1);
  }
});

test('wide wings and antlers are not left edge-on', () => {
  const edgeOn = (angle: number) => Math.abs(90 - angle) < 25;
  for (const turned of [60, 90, 135, 160]) expect(edgeOn(drawn('gravemoth', turned).body)).toBe(false);
  for (const turned of [60, 90, 135]) expect(edgeOn(drawn('thornstag', turned).head)).toBe(false);
});

test('one who turns through the direction away never jumps, and one who wavers about it keeps its side', () => {
  const view = new ThreeQuarterView('blazelion');
  let [last, most] = [0, 0];
  for (let frame = 0; frame < 240; frame++) {
    const facing = frame * 0.05;
    view.step(facing, false, DT);
    const angle = facing - view.body;
    if (frame > 0) most = Math.max(most, Math.abs(wrapAngle(angle - last)));
    last = angle;
  }
  expect(degrees(most)).toBeLessThan(12);

  for (let frame = 0; frame < 60; frame++) view.step(-Math.PI / 2 + 0.5, false, DT);
  for (let frame = 0; frame < 60; frame++) {
    view.step(-Math.PI / 2 + 0.15 * Math.sin(frame), false, DT);
    expect(view.head).toBeLessThan(-0.8);
  }
});
