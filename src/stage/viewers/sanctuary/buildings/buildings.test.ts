/*
 * Builds facilities straight through `buildFacility` and checks the finished buffers, with no
 * renderer. The helpers turn a model into plain arrays and strings, so whole models can be
 * compared by value. The broad checks run over each type of the cost catalogue at each of its
 * levels, while the later ones pin single types whose effects, scaffold or hidden faces are known.
 * The last case leaves the models and checks that materials are shared.
 */
import { Triangle, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { COSTS, maxLevel } from '../../../../game/meta/sanctuary/catalogue';
import { CAMERA_TILT, newViewUniforms } from '../shared';
import { buildFacility, buildingMaterial, type FacilityModel } from '.';

/**
 * Taken from the catalogue, so a type added there is tested without a change here.
 */
const TYPES = Object.keys(COSTS);
const places = ({ geo }: FacilityModel) => Array.from(geo.getAttribute('position').array);
/**
 * Keeps order and repeats: two turning parts give 'spin spin', and a model without effects gives
 * an empty string.
 */
const kinds = ({ anchors }: FacilityModel) => anchors.map(({ kind }) => kind).join(' ');

describe('facilities', () => {
  it.each(TYPES)('%s is finite and stays on its ground, each level with a look of its own', (type) => {
    const looks = new Set<number>();
    for (let level = 1; level <= maxLevel(type); level++) {
      for (const detail of [1, 2] as const) {
        const model = buildFacility(type, level, 7, detail);
        const name = `level ${level} in detail ${detail}`;
        for (const geometry of [model.geo, model.ink])
          for (const { array } of Object.values(geometry.attributes))
            expect(array.every(Number.isFinite), name).toBe(true);
        const { min, max } = model.geo.boundingBox ?? {};
        // Without a bounding box the 9 stands in and breaks the limit, so a missing box cannot
        // pass as a small one.
        expect(Math.max(Math.abs(min?.x ?? 9), max?.x ?? 9), name).toBeLessThan(1.25);
        expect(Math.max(Math.abs(min?.z ?? 9), max?.z ?? 9), name).toBeLessThan(1.4);
        expect(min?.y, name).toBeGreaterThan(-0.1);
        expect(model.triangles, name).toBeLessThan(12_000);
        if (detail === 1) looks.add(model.triangles);
      }
    }
    // The triangle count stands for the look, so two levels with equal counts fail here even if
    // their shapes differ.
    expect(looks.size).toBe(maxLevel(type));
  });

  it('are the same for the same request, and differ in their greenery alone for another seed', () => {
    const [first, again, other] = [5, 5, 6].map((seed) => buildFacility('hq', 3, seed, 1));
    expect(places(again)).toEqual(places(first));
    expect(again.anchors).toEqual(first.anchors);
    // What the seed changes may show in `geo`, but must add nothing to the height or to the ink.
    expect(places(other)).not.toEqual(places(first));
    expect(other.height).toBe(first.height);
    expect(Array.from(other.ink.getAttribute('position').array)).toEqual(
      Array.from(first.ink.getAttribute('position').array),
    );
  });

  it('take unknown kinds for a headquarters, the old name for the gem shrine, and odd levels for the first', () => {
    // 'constructor' is a name that ordinary objects inherit, so a lookup that did not ask for own
    // keys would find a function instead of falling back.
    expect(places(buildFacility('constructor', 2, 1, 2))).toEqual(places(buildFacility('hq', 2, 1, 2)));
    expect(places(buildFacility('crystalshrine', 2, 1, 2))).toEqual(
      places(buildFacility('gemshrine', 2, 1, 2)),
    );
    const lowest = buildFacility('hq', 1, 1, 2).height;
    // Only the heights are compared, because the random numbers are seeded from the raw level:
    // with seed 1, level 0 starts from 31 and level 1 from 32.
    for (const level of [0, -3, 1.9, Number.NaN])
      expect(buildFacility('hq', level, 1, 2).height).toBe(lowest);
  });

  it.each([
    ['hq', 4, 'smoke'],
    ['hq', 5, 'smoke spin'],
    ['research', 2, ''],
    ['research', 6, 'smoke spin'],
    ['training', 6, ''],
    ['habitat', 1, 'smoke'],
    ['magiclibrary', 2, 'spin'],
    ['magiclibrary', 3, 'spin spin'],
    ['gemshrine', 5, 'prism'],
    ['gemshrine', 6, 'prism spin'],
    ['explorergate', 1, 'smoke smoke portal'],
    ['prismforge', 1, 'smoke prism'],
    ['nursery', 1, 'smoke'],
  ])('%s of level %i has its effects: %s', (type, level, expected) => {
    expect(kinds(buildFacility(type, level, 1, 1))).toBe(expected);
  });

  it('stand in a scaffold and in dust while under construction', () => {
    const [ready, site] = [false, true].map((isSite) => buildFacility('training', 1, 1, 1, isSite));
    expect(site.fullTriangles).toBeGreaterThan(ready.fullTriangles);
    // The scaffold may add triangles to the model but none to its outline.
    expect(site.inkTriangles).toBe(ready.inkTriangles);
    expect(site.anchors.map(({ color }) => color)).toEqual([0xd8c8a8, 0xd8c8a8]);
  });

  it('drop what looks away from the camera, but nothing that moves', () => {
    const { geo, triangles, fullTriangles } = buildFacility('research', 5, 1, 1);
    expect(triangles).toBeLessThan(0.9 * fullTriangles);
    const { position, aSway } = geo.attributes;
    const corner = (vertex: number) => new Vector3().fromBufferAttribute(position, vertex);
    const towardCamera = new Vector3(0, Math.cos(CAMERA_TILT), Math.sin(CAMERA_TILT));
    let turnedAway = 0;
    for (let first = 0; first < position.count; first += 3) {
      // Worked out from the corners, as the factory does, and not read from the stored normals.
      const normal = new Triangle(corner(first), corner(first + 1), corner(first + 2)).getNormal(
        new Vector3(),
      );
      // A little beyond the factory's limit of -0.3, so rounding cannot turn a face that was
      // rightly kept into a failure.
      if (normal.dot(towardCamera) > -0.31) continue;
      turnedAway++;
      expect(aSway.getX(first)).toBeGreaterThan(1.5);
    }
    // The back of the dome, which turns to the front in time.
    expect(turnedAway).toBeGreaterThan(0);
  });

  it('share one material for each variant', () => {
    const uniforms = newViewUniforms();
    // Each call gets a new options object, so sharing has to go by the values in it and not by its
    // identity.
    const dim = buildingMaterial(uniforms, { dim: true, sway: true });
    expect(buildingMaterial(uniforms, { dim: true, sway: true })).toBe(dim);
    expect(buildingMaterial(uniforms, { dim: false, sway: true })).not.toBe(dim);
  });
});
