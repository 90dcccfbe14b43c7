// Turns the scatter layout of a painted arena into a handful of meshes.

import { Color, Group, type InstancedMesh, Matrix4, type Mesh, PlaneGeometry, Sphere, Vector3 } from 'three';
import { funFlags } from '../../../../game/core/flags';
import { setFields } from '../../../../game/core/records';
import { colorMix } from '../../../kit3d/geometry';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { readSepOn } from '../../../kit3d/switches';
import { floorHue, READSEP_GROUND_K } from '../../looks';
import { SpreadMesh } from '../../scenery/culling';
import type { ArenaFighter, ScenerySite } from '../../scenery/site';
import { groupedBy, laidFlat, markMaterial, spriteMesh } from '../../scenery/sprites';
import { RESTRAINT } from '../restraint';
import { dressOn } from '../switches';
import type { ScatterPiece } from './draft';
import { groundLayerMesh } from './ground-layer';
import { cachedMapScatter } from './layout';
import { PlantFade } from './plant-fade';
import { scatterOn, scatterSpriteUrl } from './recipes';
import { sightUniforms, solidsMesh, watchFighters } from './solids';

/**
 * The handle that the arena keeps after building; the meshes themselves already hang in the site's
 * group.
 */
export interface MapScatter {
  /** Every frame: keeps landmarks, plants and motes off the fighters. */
  update(fighters: readonly ArenaFighter[], dt: number): void;
}

/**
 * The kinds drawn as pictures. Landmarks and floor shapes go to the solids and the ground layer.
 */
type SpritePiece = ScatterPiece & { kind: 'stand' | 'flat' | 'react' };

const FLAT = { height: 0.9, alphaTest: 0.1 };
const UPRIGHT = { lean: 0.5, alphaTest: 0.4, sway: 1, fade: true };
const SHADE_RADIUS = 22;
const MOTE_CLEARING = 220;

/** Adds the group "scatter" to the arena. */
export function buildMapScatter(site: ScenerySite): MapScatter | undefined {
  // Undefined leaves the site untouched: no group, no shadows, and nothing to update.
  const { mapId, state, quality: tier } = site;
  // The element war has other grounds, and furnishes them itself.
  if (!scatterOn(mapId) || site.kind === 'elementwar') return undefined;
  // This list is cached and shared with other callers. Everything below filters or copies it and
  // must not change it in place.
  const layout = cachedMapScatter(mapId, state, tier, dressOn());
  // On smooth snow and ice the many flat marks would look like litter.
  const pieces = floorHue(mapId).isSnow ? layout.filter(({ kind }) => kind !== 'flat') : layout;
  // The floor mostly shines by itself, so what lies on it takes only half of the light's colour.
  const tint = colorMix(site.ambient, 0xffffff, 0.5).multiplyScalar(readSepOn() ? READSEP_GROUND_K : 1);
  const { uTime } = site.uniforms;
  // x and y are the place on the ground, z is the clearing's radius. It starts at 0, so no mote
  // fades before a hero is found.
  const uHero = { value: new Vector3() };
  const sight = sightUniforms();

  // One mesh for each picture and posture, since a mesh has one texture and one material.
  const sprites = [...groupedBy(pieces.filter(isSprite), groupKey)].map(([key, group]) =>
    spriteGroup(site, key, group, tint),
  );
  // The solids and the ground layer may be undefined, which the loop below skips.
  const meshes = [
    solidsMesh(mapId, tier, pieces, uTime, sight),
    groundLayerMesh({ mapId, tier, W: state.W, H: state.H, pieces, tint, uniforms: { uTime, uHero } }),
    ...sprites.map(({ mesh }) => mesh),
  ];
  const scatter = setFields(new Group(), { name: 'scatter' });
  for (const mesh of meshes) if (mesh) scatter.add(mesh);
  site.group.add(scatter);
  // Upright sprites and landmarks get a round shadow of one fixed radius; flat marks and floor
  // shapes lie on the floor and need none.
  site.contactShadows.push(...pieces.filter(isStanding).map(({ x, y }) => ({ x, y, r: SHADE_RADIUS })));

  // The flag is read once at building time, so a later change shows only after the arena is built
  // again.
  const clearing = funFlags.on('readMotes3d') ? MOTE_CLEARING : 0;
  return {
    update(fighters, dt) {
      // This goes first because the plant fades read the same sight uniforms right after it.
      watchFighters(sight, fighters);
      for (const { fade } of sprites) fade?.update(sight.uSeen.value, sight.uSeenCount.value, dt);
      // Without a fighter at that index the clearing stays where it last was.
      const hero = fighters.at(heroRef.i);
      if (hero) uHero.value.set(hero.x, hero.y, clearing);
    },
  };
}

function isStanding({ kind }: ScatterPiece): boolean {
  return kind !== 'flat' && kind !== 'gd';
}

function isSprite(piece: ScatterPiece): piece is SpritePiece {
  return piece.kind === 'stand' || piece.kind === 'flat' || piece.kind === 'react';
}

/**
 * The keys keep meshes apart that could share a file: standing and flat sprites of number 1 both
 * use prop_1, but as "p1s" and "p1".
 */
function groupKey({ kind, k }: SpritePiece): string {
  return { flat: `p${k}`, stand: `p${k}s`, react: `r${k}` }[kind];
}

function spriteGroup(
  site: ScenerySite,
  key: string,
  pieces: readonly SpritePiece[],
  tint: Color,
): { mesh: Mesh; fade?: PlantFade } {
  // The first piece speaks for all, because the key has already split them by kind and number. A
  // group has at least one piece.
  const [{ kind, k }] = pieces;
  const url = scatterSpriteUrl(site.mapId, kind, k);
  // The mesh and the fade get the same array, so index and width agree between a sprite and its
  // fade value.
  const plants = kind === 'flat' ? undefined : pieces.map(restrained);
  const mesh = plants
    ? spriteMesh(site, url, plants, { ...UPRIGHT, tint })
    : flatSprites(site, url, pieces.map(restrained), tint);
  const shade = new Color();
  // The instance colour only darkens or lightens one sprite; the tint of the light sits in the
  // material and multiplies with it.
  pieces.forEach(({ c = 1 }, index) => {
    mesh.setColorAt(index, shade.setScalar(c));
  });
  mesh.name = `scatter-${key}`;
  return { mesh, fade: plants && new PlantFade(plants, mesh.geometry.getAttribute('aFade')) };
}

/**
 * A copy, since the layout is cached: scaling the piece itself would shrink it again at the next
 * building.
 */
function restrained(piece: SpritePiece): SpritePiece {
  return { ...piece, w: Math.min(RESTRAINT.largestSprite, RESTRAINT.sprites * piece.w) };
}

function flatSprites(
  { textures }: ScenerySite,
  url: string,
  pieces: readonly SpritePiece[],
  tint: Color,
): InstancedMesh {
  const material = markMaterial({ map: textures.sprite(url), alphaTest: FLAT.alphaTest, color: tint }, 2);
  // A square of width w reaches 0.707 w from its centre to a corner, so 80 gives about 56.6. The
  // sphere therefore holds at any rotation.
  const reaches = pieces.map(({ x, y, w }) => new Sphere(new Vector3(x, 0, y), Math.SQRT1_2 * w));
  const mesh = new SpreadMesh(laidFlat(new PlaneGeometry(1, 1), 0, 0, 0), material, reaches);
  // One matrix serves all sprites: `makeRotationY` overwrites it completely, and `setMatrixAt`
  // copies the values out.
  const placement = new Matrix4();
  pieces.forEach(({ x, y, w, rot }, index) => {
    mesh.setMatrixAt(
      index,
      placement
        .makeRotationY(rot)
        .scale(new Vector3(w, 1, w))
        .setPosition(x, FLAT.height, y),
    );
  });
  // Three.js sorts by this before depth, so the marks come after transparent objects of order 0.
  mesh.renderOrder = 1;
  return mesh;
}
