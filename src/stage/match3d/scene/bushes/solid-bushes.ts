// Bushes as instanced solids: plain ones in the place's colours, the map's modelled covers, or procedural thickets.
// Nothing is added to the scene here, so a failure half way leaves what is there.
import { type BufferGeometry, Color, type Material, MeshLambertMaterial, Vector3 } from 'three';
import { clamp, fract, smoothstep, TAU } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { randomStream } from '../../../../game/core/rng';
import type { Circle } from '../../../../game/sim';
import { colorMix } from '../../../kit3d/geometry';
import {
  arenaCover,
  fitArenaCover,
  fitCoverCell,
  type LoadedProp,
  loadProp3,
  PROP_CATALOG,
  type PropKey,
  propMaterial,
  propYaw,
} from '../../../kit3d/props/catalog';
import { addDucking } from '../../../kit3d/props/ducking';
import { patchMaterial } from '../../../kit3d/shading/patch';
import { patchInWorld } from '../../../kit3d/shading/world-patch';
import { props3dOn } from '../../../kit3d/switches';
import { type ProcProps, procProps } from '../../dressing';
import { sceneryLook } from '../../looks';
import { fadeAttribute, groupedBy } from '../../scenery/sprites';
import { adorn, ORNAMENT_RADIUS } from '../../scenery/stonework/ornaments';
import { packParts } from '../../scenery/stonework/packing';
import { Workbench } from '../../scenery/stonework/workbench';
import { positionHash, thicketLod, thicketSeed } from '../props/fitting';
import { buildPropInstances, litTint, type PropItem, procMaterial, solidProp } from '../props/instancing';
import { dressingTheme, zoneLook } from '../props/obstacle-art';
import type { ArenaSite } from '../site';
import { winterTint } from '../walls/materials';
import type { CoverInstances } from './bush-fade';
import { addLeafPattern } from './leaf-pattern';
import { LOW_SUN } from './low-sun';
import { snowedIn } from './snowed-model';
import { plantSnowyBush } from './snowy-bush';
import type { YieldingLeaves } from './yielding-leaves';

/** Bushes are batched by area, so that batches out of view are culled. */
const CHUNK = { thickets: 1600, models: 1200, plain: 800, crowded: 380 };
const LEAVES = { full: 36, lite: 20, crowded: { high: 16, medium: 6, low: 6 } };
/** Covers that are modelled as dark as the floor they stand on. */
const COVER_LIGHT = { rubble: 2 };
const MANY_BUSHES = 120;
/** Factors on the leaves' own green. */
const MEADOW_HUES = {
  cool: new Color(0.4, 0.95, 2.2),
  plain: new Color(1, 1, 1),
  warm: new Color(3.6, 1.7, 0.6),
};
/** How long the drifts of colour are, in world units a radian: across and down, and the bend and slant of both. */
const DRIFTS = { across: 120, bend: 190, down: 95, slant: 260 };
const MODEL_WIDTH = { least: 200, most: 245 };
/** In a field of bushes any gap would be a bright sliver that means nothing. */
const PLAIN = { seed: 23, reach: 1.05, crowdedReach: 1.05 };
/**
 * The painted floor shines by itself, and beside it a bush that is only lit looks dull. A dark skirt and rim set it
 * off from a floor of its own green. Of the winter's snow it keeps only a dusting: white on white, nobody would see
 * where to hide. A bush that ducks is lighter, so that whoever stands in it has a clearing.
 */
const STAND_OUT = {
  key: '|cover',
  vertexHead: 'varying float vSkirt, vDucked;',
  vertex: 'vSkirt = vWorld.y / max(0.1, aFade * aFade); vDucked = 1.0 - aFade;',
  head: 'varying float vSkirt, vDucked;',
  after: {
    color_fragment: 'vec3 leaf = diffuseColor.rgb;',
    emissivemap_fragment: `diffuseColor.rgb = mix(leaf, diffuseColor.rgb, 0.1) * mix(0.3, 1.0, smoothstep(8.0, 58.0, vSkirt));
      diffuseColor.rgb = min(diffuseColor.rgb * (1.0 + 0.7 * vDucked), max(diffuseColor.rgb, 0.7));
      totalEmissiveRadiance += 0.28 * diffuseColor.rgb;`,
  },
};

interface BushItem {
  bush: Circle;
  /** Index of the bush in the arena. */
  id: number;
  w: number;
}

interface ThicketRequest {
  /** The items of each of the two variants. */
  variants: readonly (readonly BushItem[])[];
  kind: 'thicket' | 'bush';
  theme: string;
}

interface SolidCover extends PropItem {
  item: BushItem;
  height: number;
  radius: number;
}

export function plainBushes(site: ArenaSite, leaves: YieldingLeaves): CoverInstances[] {
  const { state, quality, kind, look } = site;
  const crowded = state.arena.bushes.length > MANY_BUSHES;
  const material = new MeshLambertMaterial({ vertexColors: true });
  patchMaterial(material, 'ducking', addDucking);
  leaves.addTo(material);
  patchInWorld(material, STAND_OUT);
  if (site.scenery.snowfield) patchInWorld(material, LOW_SUN);
  if (crowded) addLeafPattern(material);
  const items = itemsOf(site, ({ r }) => 2 * r * (crowded ? PLAIN.crowdedReach : PLAIN.reach));
  // In winter they keep their summer green: white on white, nobody would see where to hide.
  const usual = sceneryLook(look.id);
  return [...groupedBy(items, ({ bush }) => zoneLook(kind, state, bush.x) ?? usual)].flatMap(
    ([growth, alike]) => {
      const bench = new Workbench(
        randomStream(PLAIN.seed),
        quality === 'low' || (crowded && quality !== 'high'),
        // Hundreds of blossoms would look like shots.
        crowded ? { ...growth, bloom: growth.leaves[2] } : growth,
      );
      bench.leaves = crowded ? LEAVES.crowded[quality] : bench.byDetail(LEAVES.full, LEAVES.lite);
      const height =
        crowded || growth.snow === undefined
          ? adorn(bench, crowded ? 'tussock' : 'bush', { at: { x: 0, y: 0 }, base: 0, scale: 1 })
          : plantSnowyBush(bench, { x: 0, y: 0 }, 0, 1);
      const { geo } = packParts(bench.parts, height);
      return chunked(alike, crowded ? CHUNK.crowded : CHUNK.plain).map((chunk) =>
        coverSet(
          'bush',
          geo,
          chunk.map((item) => ({
            ...plainCover(item, height),
            hue: crowded ? meadowHue(item.bush) : undefined,
          })),
          material,
        ),
      );
    },
  );
}

/** Broad drifts of colour, so that in a field of hundreds a player sees where he is. */
function meadowHue({ x, y }: Circle): Color {
  const wave =
    Math.sin(x / DRIFTS.across + 1.3 * Math.sin(y / DRIFTS.bend)) +
    Math.sin(y / DRIFTS.down + x / DRIFTS.slant);
  const [from, to] = wave < 0 ? [MEADOW_HUES.cool, MEADOW_HUES.plain] : [MEADOW_HUES.plain, MEADOW_HUES.warm];
  const share = wave < 0 ? 1 + wave / 2 : wave / 2;
  return colorMix(from, to, smoothstep(0.15, 0.85, share));
}

function plainCover(item: BushItem, height: number): SolidCover {
  const scale = item.w / (2 * ORNAMENT_RADIUS);
  const shade = 0.88 + 0.2 * Math.abs(Math.sin(3.1 * item.id));
  return {
    item,
    ...item.bush,
    s: scale,
    yaw: 2.4 * item.id,
    shade,
    height: scale * height,
    radius: 0.42 * item.w,
  };
}

export function proceduralBushes(site: ArenaSite): CoverInstances[] | undefined {
  const proc = procProps();
  if (!proc) return undefined;
  const requests = hasMapCovers(site)
    ? [{ variants: coverVariants(site), kind: 'thicket' as const, theme: proc.thicketTheme(site.mapId) }]
    : themedRequests(site, proc.mapTheme(site.mapId));
  return requests.flatMap((request) => buildThicketInstances(site, proc, request));
}

export async function modelCovers(
  site: ArenaSite,
  leaves: YieldingLeaves,
): Promise<CoverInstances[] | undefined> {
  const pair = arenaCover(site.mapId);
  if (!pair || !props3dOn() || !hasMapCovers(site) || site.quality === 'low') return undefined;
  const keys = [pair.a, pair.b];
  const [first, second] = await Promise.all(keys.map((key) => loadProp3(key)));
  if (!first || !second || !site.group.parent) return undefined;
  const variants = coverVariants(site);
  return [first, second].flatMap((model, variant) =>
    modelBatches(site, { model, key: keys[variant], variant }, variants[variant], leaves),
  );
}

function hasMapCovers({ painted, state }: ArenaSite): boolean {
  return painted && Boolean(state.arena.dressing?.cover);
}

function itemsOf({ state }: ArenaSite, widthOf: (bush: Circle) => number): BushItem[] {
  return state.arena.bushes.map((bush, id) => ({ bush: { ...bush }, id, w: widthOf(bush) }));
}

function themedRequests(site: ArenaSite, mapTheme: string): ThicketRequest[] {
  const { state, kind: mode } = site;
  const { bushes } = state.arena;
  const kind = bushes.length > MANY_BUSHES ? 'bush' : 'thicket';
  const items = itemsOf(site, ({ r }) => r * (kind === 'bush' ? 2.4 : 2.7));
  return [...groupedBy(items, (item) => dressingTheme(mode, state, item.bush.x, mapTheme))].map(
    ([theme, themed]) => ({
      variants: [0, 1].map((variant) => themed.filter((item) => item.id % 2 === variant)),
      kind,
      theme,
    }),
  );
}

function buildThicketInstances(
  site: ArenaSite,
  proc: ProcProps,
  { variants, kind, theme }: ThicketRequest,
): CoverInstances[] {
  const level = thicketLod(site.quality, site.state.arena.bushes.length, (lod) =>
    proc.propTriBudget(kind, lod),
  );
  const material = procMaterial(site, proc, true);
  return variants.flatMap((items, variant) =>
    chunked(items, CHUNK.thickets).map((chunk) => {
      const prop = solidProp(site, proc, kind, theme, thicketSeed(site.mapId, variant, 0), level);
      const covers = chunk.map((item): SolidCover => {
        const placed = placeCover(item, variant, fitCoverCell(prop, item.w));
        return {
          ...placed,
          yaw: fract(Math.abs(Math.sin(1.7 * item.id + variant)) * 43758.5453) * TAU,
          shade: 0.94 + 0.12 * Math.abs(Math.sin(3.1 * item.id + variant)),
          radius: placed.s * prop.radius,
        };
      });
      return coverSet('thicket', prop.geo, covers, material, litTint(site.ambient));
    }),
  );
}

function modelBatches(
  site: ArenaSite,
  { model, key, variant }: { model: LoadedProp; key: PropKey; variant: number },
  items: readonly BushItem[],
  leaves: YieldingLeaves,
): CoverInstances[] {
  const material = winterTint(
    site,
    propMaterial(model, PROP_CATALOG[key], {
      fade: true,
      tint: litTint(site.ambient),
      tone: own(COVER_LIGHT, site.mapId),
    }),
  );
  leaves.addTo(material);
  patchInWorld(material, STAND_OUT);
  const { snowfield, leaves: tones } = site.scenery;
  if (snowfield) patchInWorld(material, LOW_SUN);
  const shape = snowfield ? snowedIn(model.geo, tones, variant) : model.geo;
  return chunked(items, CHUNK.models).map((chunk) => {
    const covers = chunk.map((item): SolidCover => {
      const placed = placeCover(item, variant, fitArenaCover(key, item.w));
      return {
        ...placed,
        yaw: propYaw(key, 1.7 * item.id + variant),
        shade: 0.92 + 0.14 * Math.abs(Math.sin(3.1 * item.id + variant)),
        radius: placed.s * 0.48,
      };
    });
    return coverSet('cover', shape, covers, material);
  });
}

function placeCover(item: BushItem, variant: number, fit: { s: number; height: number; dz: number }) {
  const scale = fit.s * (0.93 + 0.14 * Math.abs(Math.sin(7.31 * item.id + 3.7 * variant)));
  return { item, x: item.bush.x, y: item.bush.y + fit.dz, s: scale, height: fit.height };
}

function coverSet(
  name: 'bush' | 'thicket' | 'cover',
  geometry: BufferGeometry,
  covers: readonly SolidCover[],
  material: Material,
  tint?: Color,
): CoverInstances {
  const mesh = buildPropInstances(geometry, covers, material, tint);
  mesh.name = name;
  mesh.geometry.setAttribute('aFade', fadeAttribute(covers.length));
  return {
    mesh,
    instances: covers.map(({ item, x, y, height, radius }) => ({
      bush: item.bush,
      at: new Vector3(x, height / 2, y),
      r: radius,
    })),
  };
}

function coverVariants(site: ArenaSite): BushItem[][] {
  const items = itemsOf(site, ({ r }) => clamp(2.7 * r, MODEL_WIDTH.least, MODEL_WIDTH.most));
  return [0, 1].map((variant) => items.filter(({ bush }) => positionHash(bush) % 2 === variant));
}

function chunked(items: readonly BushItem[], size: number): BushItem[][] {
  return [
    ...groupedBy(items, ({ bush }) => `${Math.floor(bush.x / size)}:${Math.floor(bush.y / size)}`).values(),
  ];
}
