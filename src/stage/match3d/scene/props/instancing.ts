// Many copies of one solid prop in one draw call.
import { type BufferGeometry, Color, InstancedMesh, type Material, Matrix4, Vector3 } from 'three';
import { colorMix, shareGeometry } from '../../../kit3d/geometry';
import type { ProcPropRecord } from '../../../kit3d/props';
import type { ProcProps, ProcSupply } from '../../dressing';
import type { ArenaSite } from '../site';
import { winterTint } from '../walls/materials';
import { lodForQuality } from './fitting';

export interface PropItem {
  x: number;
  y: number;
  /** Scale. */
  s: number;
  yaw: number;
  /** Factors on the tint. */
  shade?: number;
  hue?: Color;
}

export function buildPropInstances(
  geometry: BufferGeometry,
  items: readonly PropItem[],
  material: Material,
  tint = new Color(),
): InstancedMesh {
  const mesh = new InstancedMesh(shareGeometry(geometry), material, items.length);
  items.forEach(({ x, y, s, yaw, shade = 1, hue }, index) => {
    mesh.setMatrixAt(
      index,
      new Matrix4()
        .makeRotationY(yaw)
        .scale(new Vector3(s, s, s))
        .setPosition(x, 0, y),
    );
    const color = tint.clone().multiplyScalar(shade);
    mesh.setColorAt(index, hue ? color.multiply(hue) : color);
  });
  // Measured now: bounds taken while a prop is shrunk out of the way would cull it once it has grown back.
  mesh.computeBoundingSphere();
  mesh.name = 'procProps';
  return mesh;
}

/** Lit props need only a hint of the colour that unlit sprites are tinted with. */
export function litTint(ambient: Color): Color {
  return colorMix(ambient, 0xffffff, 0.6);
}

export function procMaterial(site: ArenaSite, proc: ProcProps, fade: boolean): Material {
  const material = proc.procPropMaterial({ fade, sway: site.quality !== 'low', uTime: site.uniforms.uTime });
  // The village's props are snowy by their own palette.
  return site.mapId === 'santa' ? material : winterTint(site, material);
}

/** A prop that is held as long as the arena stands. Throws for one without vertices, so that sprites can stay. */
export function solidProp(
  site: ArenaSite,
  proc: ProcProps,
  ...request: Parameters<ProcProps['procProp']>
): ProcPropRecord {
  const prop = proc.procProp(...request);
  if (prop.tris === 0) throw new Error(`empty ${prop.kind}`);
  site.owned.push(proc.retainProcProp(prop));
  return prop;
}

export function procSupply(site: ArenaSite, proc: ProcProps): ProcSupply {
  const theme = proc.mapTheme(site.mapId);
  return {
    theme,
    material: procMaterial(site, proc, false),
    prop: (kind, seed) => solidProp(site, proc, kind, theme, seed, lodForQuality(site.quality)),
  };
}
