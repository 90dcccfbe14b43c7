/*
 * Checks the kits of seven styles piece by piece, then the walls that are dressed with them. The
 * first group loads style modules through the library and measures the geometry of both detail
 * levels. The second shares one strata kit, lays it out on rows of slabs, and reads back from the
 * mesh attributes and draw ranges what `KitMap` would draw, so no renderer is needed.
 */
import {
  type BufferGeometry,
  InstancedBufferAttribute,
  InstancedMesh,
  PerspectiveCamera,
  Triangle,
  Vector3,
} from 'three';
import { beforeAll, describe, expect, it } from 'vitest';
import { randomStream } from '../../../../game/core/rng';
import { pointInPoly, rectangleOutline, triangleCount } from '../../../kit3d/geometry';
import { KitMap } from './kit-map';
import { kitFor, kitSeed, loadKitModule } from './library';
import { layoutKit } from './placement';
import { measure } from './shaping';
import { buildKit as buildStrata } from './stone/strata';
import type { DressingKit, KitOutline } from './types';

/**
 * Eight letters give 4200 + 7 * 8 = 4256.
 */
const SEED = kitSeed('coliseum');
/** A wall of so many square slabs in a row. */
const wallAt = (x: number, slabs = 4): KitOutline => ({
  seed: x,
  seats: Array.from({ length: slabs }, (_, slab) => {
    const centre = { x: x + 100 * slab, y: 500 };
    // A room of 48 clears the limits for masses (30) and edge pieces (42), so both can turn up.
    // Tops rise by one per slab, so a piece at the height of the wrong slab is noticed.
    return { centre, top: 40 + slab, room: 48, flat: rectangleOutline(centre, 48, 48) };
  }),
});

async function loadedKit(style: Parameters<typeof kitFor>[0]): Promise<DressingKit> {
  await loadKitModule(style);
  // A failed load is reported and not thrown, so a missing kit is the sign of it here.
  const kit = kitFor(style, SEED);
  if (!kit) throw new Error(`no ${style} kit`);
  return kit;
}

/** Positive when the faces look outward; what is open below counts as closed by the ground. */
function signedVolume(geometry: BufferGeometry): number {
  const position = (geometry.index ? geometry.toNonIndexed() : geometry).getAttribute('position');
  const face = new Triangle();
  let volume = 0;
  for (let first = 0; first < position.count; first += 3) {
    face.setFromAttributeAndIndices(position, first, first + 1, first + 2);
    // Sums the signed tetrahedra between the origin and the faces. A hole at height 0 lies in a
    // plane through the origin and would add nothing, hence the open foot. `cross` overwrites
    // `face.b`, which is refilled on the next pass.
    volume += face.a.dot(face.b.cross(face.c)) / 6;
  }
  return volume;
}

describe('a kit', () => {
  it.each([
    ['strata', 15, false],
    ['ruin', 14, false],
    ['granite', 13, false],
    ['crystal', 16, true],
    ['mushroom', 14, true],
    ['basalt', 18, true],
    ['thorn', 18, true],
  ] as const)('of %s has %i sound pieces', async (style, count, glows) => {
    const { pieces } = await loadedKit(style);
    expect(new Set(pieces.map(({ name }) => name)).size).toBe(count);
    for (const { name, geo, geoLow = geo, radius, height } of pieces) {
      const { bottom, top, radius: reach } = measure([geo]);
      // The name is part of the comparison so that a failure tells which piece broke.
      expect([name, Math.abs(bottom) < 0.5, top <= height + 0.1, reach <= radius * 1.2]).toEqual([
        name,
        true,
        true,
        true,
      ]);
      expect(triangleCount(geoLow), name).toBeLessThanOrEqual(triangleCount(geo));
      for (const level of [geo, geoLow]) {
        const broken = ['position', 'normal', 'color', 'aGlow'].filter(
          (key) => !level.getAttribute(key).array.every(Number.isFinite),
        );
        expect([name, broken, signedVolume(level) > 0]).toEqual([name, [], true]);
      }
    }
    expect(pieces.some(({ geo }) => geo.getAttribute('aGlow').array.some((glow) => glow > 0))).toBe(glows);
  });

  it('is the same for a seed, whichever level is baked first, and another for another seed', () => {
    const [first, again, other] = [1, 1, 2].map((seed) => buildStrata(randomStream(seed)).pieces[5]);
    // Reads the low level of the second build before its high one, while the first build goes
    // straight to the high one; a stream shared by both levels would show as different colours.
    expect(again.geoLow).toBeDefined();
    expect(again.geo.getAttribute('color').array).toEqual(first.geo.getAttribute('color').array);
    expect(other.radius).not.toBe(first.radius);
  });

  it('does not exist for a style without a module', async () => {
    await loadKitModule('hedge');
    expect(kitFor('hedge', SEED)).toBeUndefined();
  });
});

describe('kit walls', () => {
  let kit: DressingKit;
  // The library caches by style and seed, so this reuses the kit from the tests above, and builds
  // it when the group runs alone.
  beforeAll(async () => {
    kit = await loadedKit('strata');
  }, 60_000);

  it('stand every piece on a slab, within its room, and keep to the budget', () => {
    const wall = wallAt(300, 30);
    const [free] = layoutKit(kit, [wall], 'high');
    expect(free.instances.length).toBeGreaterThan(20);
    for (const { x, y, z, piece, scale } of free.instances) {
      // Edge pieces stand off centre, so the slab is looked up by position. Without a match the
      // expected height is -0.5, which fails, as the lowest top is 40.
      const seat = wall.seats.find(({ flat }) => pointInPoly(x, z, flat));
      expect([y, piece.radius * scale <= 1.25 * 48]).toEqual([(seat?.top ?? 0) - 0.5, true]);
    }
    const [tight] = layoutKit(kit, [wall], 'high', free.tris / 2);
    expect([tight.tris > 0, tight.tris <= free.tris / 2]).toEqual([true, true]);
  });

  it('draw only what is in view, and fade one outline alone', () => {
    // The low level casts no shadows, which keeps the culling spheres tight. The walls are far
    // enough apart for a camera at 4500 to see neither.
    const walls = new KitMap(kit, 'strata', [wallAt(0), wallAt(9000)], {
      tier: 'low',
      uTime: { value: 0 },
      winter: false,
    });
    const camera = new PerspectiveCamera(40, 2, 10, 3000);
    const fadesSeenAt = (x: number) => {
      camera.position.set(x, 900, 900);
      camera.lookAt(new Vector3(x, 0, 500));
      walls.update(camera);
      const drawn = walls.meshes.flatMap((mesh) => {
        const { index, drawRange, attributes } = mesh.geometry;
        if (!mesh.visible) return [];
        // The joined layer is an `InstancedMesh` too, so the kind of `aFade` decides: one value
        // per instance here, one per corner below, where the index lists the corners in view.
        if (mesh instanceof InstancedMesh && attributes.aFade instanceof InstancedBufferAttribute)
          return [...attributes.aFade.array.slice(0, mesh.count)];
        return [...(index?.array ?? []).slice(0, drawRange.count)].map((corner) =>
          attributes.aFade.getX(corner),
        );
      });
      return [...new Set(drawn)];
    };
    expect(fadesSeenAt(0)).toEqual([1]);
    walls.setFade(0, 0.5);
    expect([fadesSeenAt(0), fadesSeenAt(9000), fadesSeenAt(4500)]).toEqual([[0.5], [1], []]);
    // 0.998 is stored as it is. 0.9995 then counts as 1 and must get through although it differs
    // by less than the least change of 0.004, or the wall would stay slightly faded.
    walls.setFade(0, 0.998);
    walls.setFade(0, 0.9995);
    expect(fadesSeenAt(0)).toEqual([1]);
  });
});
