// Soft dark discs under props, all in one draw call.
import {
  Color,
  DataTexture,
  InstancedMesh,
  LinearFilter,
  Matrix4,
  MeshBasicMaterial,
  PlaneGeometry,
} from 'three';
import { clamp01, lerp } from '../../../../game/core/numbers';
import { after, patchMaterial } from '../../../kit3d/shading/patch';
import type { ContactShadow } from '../../scenery/site';

/**
 * Texels per side of the square shadow texture.
 */
const SIZE = 64;
/**
 * Distances are in texels from the middle. The fade ends at 31 while the nearest texels of the
 * border lie 31.5 out, so the border stays clear and the plane's square outline cannot show. The
 * knee falls at 2 + 0.55 * 29, about 18 texels, where alpha has dropped from 0.9 to 0.45.
 */
const FALLOFF = { from: 2, to: 31, knee: 0.55, inside: 0.9, atKnee: 0.45 };
/**
 * Side of the plane per unit of radius: r = 30 gives a plane 66 wide, dark out to about 32 from
 * its middle.
 */
const SPREAD = 2.2;
/**
 * Together with the polygon offset this keeps the flat discs from flickering against the floor.
 */
const LIFT = 0.7;

const color = new Color();

export function contactShadowMesh(discs: readonly ContactShadow[], usualOpacity = 0.42): InstancedMesh {
  const material = new MeshBasicMaterial({
    map: contactShadowTexture(),
    transparent: true,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: -2,
    polygonOffsetUnits: -2,
  });
  const mesh = new InstancedMesh(new PlaneGeometry().rotateX(-Math.PI / 2), material, discs.length);
  patchMaterial(material, 'contact shadows', (shader) => {
    shader.fragmentShader = after(shader.fragmentShader, 'color_fragment', 'diffuseColor.a *= vColor.r;');
  });
  discs.forEach(({ x, y, r, opacity = usualOpacity }, index) => {
    // Black has no colour to take, so the instance's colour is its opacity.
    mesh.setColorAt(index, color.setScalar(opacity));
    mesh.setMatrixAt(index, new Matrix4().makeScale(SPREAD * r, 1, SPREAD * r).setPosition(x, LIFT, y));
  });
  mesh.name = 'contactShadows';
  mesh.renderOrder = 1;
  mesh.frustumCulled = false;
  return mesh;
}

function contactShadowTexture(): DataTexture {
  const { from, to, knee, inside, atKnee } = FALLOFF;
  const pixels = new Uint8Array(SIZE * SIZE * 4);
  for (let pixel = 0; pixel < SIZE * SIZE; pixel++) {
    const distance = Math.hypot((pixel % SIZE) + 0.5 - SIZE / 2, Math.floor(pixel / SIZE) + 0.5 - SIZE / 2);
    const out = clamp01((distance - from) / (to - from));
    const alpha = out < knee ? lerp(inside, atKnee, out / knee) : lerp(atKnee, 0, (out - knee) / (1 - knee));
    // Red, green and blue stay 0, which makes the disc black.
    pixels[4 * pixel + 3] = 255 * alpha;
  }
  const texture = new DataTexture(pixels, SIZE, SIZE);
  texture.magFilter = LinearFilter;
  texture.minFilter = LinearFilter;
  // Without this three.js does not upload the pixels.
  texture.needsUpdate = true;
  return texture;
}
