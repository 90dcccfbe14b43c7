// Leaves don't cover another fighter whom the player may see: they are drawn as if they stood behind him, and the bush keeps
// its shape.
import { type IUniform, type Material, Vector3 } from 'three';
import type { Circle } from '../../../../game/sim';
import { after, patchMaterial } from '../../../kit3d/shading/patch';
import { glslFloat, patchInWorld } from '../../../kit3d/shading/world-patch';
import { type ArenaFighter, FAR_AWAY, WATCHED_FIGHTERS } from '../../scenery/site';

/** In world units: how tall a fighter is, how far he reaches to all sides, and over how much the leaves return. */
const BODY = { height: 50, radius: 62, back: 40, edge: 36 } as const;
/** Not quite the whole way, so that the leaves keep their order. */
const PUSH = 0.8;
/** Farther than this from a bush's edge no leaf is in the way. */
const NEAR = 130;
/** A fighter who has yielded less than this is out of sight. */
const LEAST = 0.02;

export class YieldingLeaves {
  /** Where each fighter was last seen, and how much the leaves yield to him. */
  private readonly bySlot = Array.from(
    { length: WATCHED_FIGHTERS },
    () => new Vector3(FAR_AWAY, FAR_AWAY, 0),
  );
  /** Those beside a bush come first, so that a leaf mostly has none to look at. */
  readonly uSeen: IUniform<Vector3[]> = { value: this.bySlot.map((place) => place.clone()) };
  readonly uSeenCount: IUniform<number> = { value: 0 };

  constructor(private readonly bushes: readonly Circle[]) {}

  /** One who hides is not followed any more. */
  follow(slot: number, { x, y }: ArenaFighter, shown: boolean, share: number): void {
    const place = this.bySlot[slot];
    if (!place) return;
    if (shown) place.set(x, y, place.z);
    place.z += (Number(shown) - place.z) * share;
  }

  update(): void {
    let count = 0;
    for (const place of this.bySlot)
      if (place.z > LEAST && this.besideBush(place)) this.uSeen.value[count++].copy(place);
    this.uSeenCount.value = count;
  }

  addTo(material: Material): void {
    patchInWorld(material, {
      key: '|yielding',
      uniforms: { uSeen: this.uSeen, uSeenCount: this.uSeenCount },
      vertexHead: `uniform vec3 uSeen[${WATCHED_FIGHTERS}];\nuniform int uSeenCount;\n${YIELD}`,
    });
    patchMaterial(material, 'yield', (shader) => {
      shader.vertexShader = after(shader.vertexShader, 'project_vertex', 'yieldToFighters(vWorld);');
    });
  }

  private besideBush({ x, y }: Vector3): boolean {
    for (const bush of this.bushes)
      if ((x - bush.x) ** 2 + (y - bush.y) ** 2 < (bush.r + NEAR) ** 2) return true;
    return false;
  }
}

/**
 * All that is decided depends only on the line of sight through a leaf, so leaves that cover one another still do.
 * A leaf moves along that line as far as the ground or the fighter's back, whichever comes first.
 */
const YIELD = /* glsl */ `
vec2 groundBehind(vec2 at, float height) {
  return at + (at - cameraPosition.xz) * height / max(1.0, cameraPosition.y - height);
}
void yieldToFighters(vec3 leaf) {
  vec3 sight = leaf - cameraPosition;
  float toGround = cameraPosition.y / max(1.0, cameraPosition.y - leaf.y);
  float along = 1.0;
  for (int i = 0; i < uSeenCount; i++) {
    vec2 foot = uSeen[i].xy;
    vec2 body = groundBehind(foot, ${glslFloat(BODY.height)}) - foot;
    vec2 aside = groundBehind(leaf.xz, leaf.y) - foot;
    aside -= body * clamp(dot(aside, body) / max(1.0, dot(body, body)), 0.0, 1.0);
    float covers = 1.0 - smoothstep(${glslFloat(BODY.radius)}, ${glslFloat(BODY.radius + BODY.edge)}, length(aside));
    vec2 ahead = normalize(foot - cameraPosition.xz);
    float toBack = (dot(foot - cameraPosition.xz, ahead) + ${glslFloat(BODY.back)}) / max(1.0, dot(sight.xz, ahead));
    along = max(along, mix(1.0, min(toGround, toBack), ${glslFloat(PUSH)} * covers * uSeen[i].z));
  }
  vec4 behind = projectionMatrix * viewMatrix * vec4(cameraPosition + along * sight, 1.0);
  gl_Position.z = behind.z / behind.w * gl_Position.w;
}`;
