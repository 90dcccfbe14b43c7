// The ink line round a creature: its back faces once more, dark, and pushed outward by a few pixels of the screen.
// The creature is drawn right after it and after the storm, so that it is as bright inside the storm as outside.
import {
  AlwaysDepth,
  BackSide,
  BufferGeometry,
  LessEqualDepth,
  type Object3D,
  ShaderMaterial,
  SkinnedMesh,
  Vector2,
  type WebGLRenderer,
} from 'three';
import { clamp } from '../../../game/core/numbers';
import { FIGHTER_ORDER } from '../../kit3d/draw-order';
import { materialsIn, meshesIn, skinnedMeshesIn } from '../../kit3d/models/resources';
import { hullGeometry } from '../../kit3d/shading/hull';

/** In CSS pixels, of which the creature itself covers a little. Wider where the creatures are larger. */
const WIDTH = { least: 2.5, most: 4, perScreenHeight: 1 / 200 };
const ORDER_STEP = 0.001;
/** The own fighter is drawn after all others, and with a bolder line. */
const OWN = { place: 100, boldness: 1.35 };

/** The line's width across and up, in clip space. */
const reach = { value: new Vector2() };

export class Contour {
  private readonly order: number;
  private readonly ink = new ShaderMaterial({
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    uniforms: { uReach: reach, uBoldness: { value: 1 } },
    side: BackSide,
    transparent: true,
  });
  private readonly hulls: Object3D[] = [];

  constructor(slot: number, isOwn: boolean) {
    this.order = FIGHTER_ORDER + 2 * ORDER_STEP * (isOwn ? OWN.place : slot);
    if (isOwn) this.ink.uniforms.uBoldness.value = OWN.boldness;
  }

  /** When the model is there, and again when it has put on a hat. */
  surround(creature: Object3D): void {
    for (const material of materialsIn(creature)) {
      if (material.transparent) continue;
      Object.assign(material, { transparent: true, forceSinglePass: true, needsUpdate: true });
    }
    for (const mesh of meshesIn(creature))
      if (mesh.material !== this.ink) mesh.renderOrder = this.order + ORDER_STEP;
    if (this.hulls.length > 0) return;
    // A mesh under another one is its twin, and only casts the shadow.
    const skins = skinnedMeshesIn(creature).filter((mesh) => !(mesh.parent instanceof SkinnedMesh));
    for (const skin of skins) this.addHull(skin);
  }

  /** `overScenery`: the hull wipes out the depth of whatever stands in front, so the whole creature shows. */
  show(shown: boolean, overScenery: boolean): void {
    for (const hull of this.hulls) hull.visible = shown;
    this.ink.depthFunc = overScenery ? AlwaysDepth : LessEqualDepth;
  }

  private addHull(skin: SkinnedMesh): void {
    const shipped: unknown = skin.userData.shippedGeo;
    const hull = new SkinnedMesh(
      hullGeometry(shipped instanceof BufferGeometry ? shipped : skin.geometry),
      this.ink,
    );
    hull.bind(skin.skeleton, skin.bindMatrix);
    Object.assign(hull, { name: 'contour', renderOrder: this.order, boundingSphere: skin.boundingSphere });
    hull.onBeforeRender = fitScreen;
    skin.add(hull);
    this.hulls.push(hull);
  }
}

function fitScreen(renderer: WebGLRenderer): void {
  const { x: width, y: height } = renderer.getSize(reach.value);
  const pixels = clamp(Math.min(width, height) * WIDTH.perScreenHeight, WIDTH.least, WIDTH.most);
  reach.value.set((2 * pixels) / width, (2 * pixels) / height);
}

const VERTEX = /* glsl */ `
#include <common>
#include <skinning_pars_vertex>
uniform vec2 uReach;
uniform float uBoldness;

// Set back, the line shows round the creature and its limbs, not round every tuft. It stays above the floor.
const float SET_BACK = 7.0, LOWEST = 3.0;

void main() {
  #include <beginnormal_vertex>
  #include <skinbase_vertex>
  #include <skinnormal_vertex>
  #include <begin_vertex>
  #include <skinning_vertex>
  vec3 world = (modelMatrix * vec4(transformed, 1.0)).xyz;
  vec3 sight = normalize(world - cameraPosition);
  world += sight * min(SET_BACK, (world.y - LOWEST) / max(0.1, -sight.y));

  vec3 outward = normalize(mat3(modelMatrix) * objectNormal);
  vec2 onScreen = (mat3(viewMatrix) * (outward - sight * dot(outward, sight))).xy;
  gl_Position = projectionMatrix * viewMatrix * vec4(world, 1.0);
  gl_Position.xy += onScreen / max(length(onScreen), 0.25) * uReach * uBoldness * gl_Position.w;
}`;

const FRAGMENT = /* glsl */ `
void main() {
  gl_FragColor = vec4(0.008, 0.005, 0.012, 1.0);
  #include <colorspace_fragment>
}`;
