// Bushes as solid meshes from the dressing: procedural thickets or modelled covers.
// Nothing is added to the scene here, so a failure half way leaves the sprites as they were.
import { type BufferGeometry, type Color, type Material, Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { fract } from '../../../kit3d/geometry';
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
import { props3dOn } from '../../../kit3d/switches';
import { type ProcProps, procProps } from '../../dressing';
import { thicketLod, thicketSeed } from '../props/fitting';
import { buildPropInstances, litTint, type PropItem, procMaterial, solidProp } from '../props/instancing';
import { dressingTheme } from '../props/obstacle-art';
import { patchMaterial } from '../shader-patch';
import type { ArenaSite } from '../site';
import { fadeAttribute, groupedBy } from '../sprites';
import { winterTint } from '../walls/materials';
import type { CoverInstances } from './bush-fade';
import { type BushItem, type BushLayout, coverItem } from './bush-layout';

/** Bushes are batched by area, so that batches out of view are culled. */
const CHUNK = { thickets: 1600, models: 1200 };
const MANY_BUSHES = 120;
/**
 * The painted floor shines by itself, and beside it a bush that is only lit looks dull. Of the winter's snow it
 * keeps only a dusting: white on white, nobody would see where to hide.
 */
const STAND_OUT = {
  key: '|cover',
  after: {
    color_fragment: 'vec3 leaf = diffuseColor.rgb;',
    emissivemap_fragment: `diffuseColor.rgb = mix(leaf, diffuseColor.rgb, 0.3);
      totalEmissiveRadiance += 0.28 * diffuseColor.rgb;`,
  },
};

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

export function proceduralBushes(site: ArenaSite, layout: BushLayout): CoverInstances[] | undefined {
  const proc = procProps();
  if (!proc) return undefined;
  const requests = layout.covers
    ? [{ variants: byVariant(layout), kind: 'thicket' as const, theme: proc.thicketTheme(site.mapId) }]
    : themedRequests(site, proc.mapTheme(site.mapId));
  return requests.flatMap((request) => buildThicketInstances(site, proc, request));
}

export async function modelCovers(
  site: ArenaSite,
  layout: BushLayout,
): Promise<CoverInstances[] | undefined> {
  const pair = arenaCover(site.mapId);
  if (!pair || !props3dOn()) return undefined;
  const keys = [pair.a, pair.b];
  const [first, second] = await Promise.all(keys.map((key) => loadProp3(key)));
  if (!first || !second || !site.group.parent) return undefined;
  const variants = byVariant(layout);
  return [first, second].flatMap((model, variant) =>
    modelBatches(site, { model, key: keys[variant], variant }, variants[variant]),
  );
}

function themedRequests({ state, kind: mode }: ArenaSite, mapTheme: string): ThicketRequest[] {
  const { bushes } = state.arena;
  const kind = bushes.length > MANY_BUSHES ? 'bush' : 'thicket';
  const items = bushes.map((bush, id) => coverItem(bush, id, bush.r * (kind === 'bush' ? 2.4 : 2.7)));
  return [...groupedBy(items, (item) => dressingTheme(mode, state, item.x, mapTheme))].map(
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
      return coverSet(prop.geo, covers, material, litTint(site.amb));
    }),
  );
}

function modelBatches(
  site: ArenaSite,
  { model, key, variant }: { model: LoadedProp; key: PropKey; variant: number },
  items: readonly BushItem[],
): CoverInstances[] {
  const material = winterTint(
    site,
    propMaterial(model, PROP_CATALOG[key], { fade: true, tint: litTint(site.amb) }),
  );
  patchMaterial(material, STAND_OUT);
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
    return coverSet(model.geo, covers, material);
  });
}

function placeCover(item: BushItem, variant: number, fit: { s: number; height: number; dz: number }) {
  const scale = fit.s * (0.93 + 0.14 * Math.abs(Math.sin(7.31 * item.id + 3.7 * variant)));
  return { item, x: item.bush.x, y: item.bush.y + fit.dz, s: scale, height: fit.height };
}

function coverSet(
  geometry: BufferGeometry,
  covers: readonly SolidCover[],
  material: Material,
  tint?: Color,
): CoverInstances {
  const mesh = buildPropInstances(geometry, covers, material, tint);
  mesh.name = 'procCover';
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

function byVariant({ lists }: BushLayout): BushItem[][] {
  return [0, 1].map((variant) => lists.flatMap((list, index) => (index % 2 === variant ? list.items : [])));
}

function chunked(items: readonly BushItem[], size: number): BushItem[][] {
  return [
    ...groupedBy(items, ({ bush }) => `${Math.floor(bush.x / size)}:${Math.floor(bush.y / size)}`).values(),
  ];
}
