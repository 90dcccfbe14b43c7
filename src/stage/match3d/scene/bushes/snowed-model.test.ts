/*
 * Casts rays straight down on a ball turned into a snowy bush and reads the red of the topmost
 * face, which tells snow from leaves and a gap from both.
 */
import { Float32BufferAttribute, Mesh, MeshBasicMaterial, Raycaster, SphereGeometry, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { snowedIn } from './snowed-model';

const DOWN = new Vector3(0, -1, 0);
const LEAVES = [0x103848, 0x247074, 0x64b0a4] as const;

it('lays snow on a bush without a hole in it, and turns its white leaves green', () => {
  const ball = new SphereGeometry(0.5, 24, 16).translate(0, 0.5, 0);
  const white = new Float32Array(3 * ball.getAttribute('position').count).fill(0.9);
  const bush = snowedIn(ball.setAttribute('color', new Float32BufferAttribute(white, 3)), LEAVES);

  // This material shows front faces only, so a face wound the wrong way lets the ray through.
  const mesh = new Mesh(bush, new MeshBasicMaterial());
  const redAt = (x: number, z: number) => {
    const [hit] = new Raycaster(new Vector3(x, 5, z), DOWN).intersectObject(mesh);
    return hit?.face && bush.getAttribute('color').getX(hit.face.a);
  };
  // From -0.35 to 0.35. The ball reaches 0.5, but its height of 1 asks for a half width of 0.66,
  // so leaves are expected at 0.6.
  const steps = Array.from({ length: 15 }, (_, step) => 0.05 * (step - 7));
  const holes = steps.flatMap((x) => steps.filter((z) => redAt(x, z) === undefined).map((z) => [x, z]));
  expect(holes).toEqual([]);
  expect(redAt(0.1, 0.13)).toBeGreaterThan(0.5);
  expect(redAt(0.6, 0)).toBeLessThan(0.1);
});
