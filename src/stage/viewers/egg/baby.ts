// The sleeping baby that shows through the cracks: a dark shape before a warm light.

import {
  AnimationMixer,
  Box3,
  Group,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  type Texture,
  Vector3,
} from 'three';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { setFields } from '../../../game/core/records';
import type { SpeciesId } from '../../../game/rules/creatures';
import { modelUrl } from '../../kit3d/models/catalog';
import { loadModel } from '../../kit3d/models/model-loader';

export interface Baby {
  group: Group;
  update(dt: number, cracked: number): void;
  dispose(): void;
}

/**
 * Shared by all who import it, so `dispose` leaves it alone.
 */
export const UNIT_SQUARE = new PlaneGeometry();

const SIZE = 0.62;
const BREATHING = 0.6;

export async function loadBaby(sp: SpeciesId, glow: Texture): Promise<Baby> {
  const { scene, clips } = await loadModel(modelUrl(sp, 'foe', 0));
  // A plain `clone()` would leave skinned meshes tied to the bones of the loaded model.
  const model = clone(scene);
  const mixer = new AnimationMixer(model);
  // A sleeping clip is preferred, then an idle one. With neither, the model keeps its rest pose.
  const clip = clips.find(({ name }) => /sleep/i.test(name)) ?? clips.find(({ name }) => /idle/i.test(name));
  if (clip) mixer.clipAction(clip).play();
  // The update by 0 puts the model into the clip's first pose, so that the bounds below are
  // measured on that pose.
  mixer.update(0).timeScale = BREATHING;

  const shade = new MeshBasicMaterial({ color: '#2b1a12', transparent: true, depthWrite: false });
  model.traverse((part) => {
    if (part instanceof Mesh) setFields(part, { material: shade, renderOrder: 2, frustumCulled: false });
  });
  model.updateMatrixWorld(true);
  const bounds = new Box3().setFromObject(model, true);
  // With its middle at the origin, the model scales and turns about its centre.
  model.position.sub(bounds.getCenter(new Vector3()));
  const figure = new Group().add(model);
  // The longest side becomes 0.62: a model 2 units tall is scaled by 0.31. The tiny minimum
  // prevents a division by zero for an empty model.
  figure.scale.setScalar(SIZE / Math.max(...bounds.getSize(new Vector3()), 1e-6));
  figure.position.set(0, 0.04, 0.02);
  figure.rotation.y = 0.45;

  const light = new MeshBasicMaterial({ color: '#ffc46b', map: glow, transparent: true, depthWrite: false });
  // The negative order draws the halo before the figure; neither writes depth.
  const halo = setFields(new Mesh(UNIT_SQUARE, light), { renderOrder: -2 });
  halo.scale.setScalar(0.95);
  halo.position.set(0, 0.04, -0.1);

  return {
    group: new Group().add(halo, figure),
    update(dt, cracked) {
      mixer.update(dt);
      // From whole to fully cracked, the shape goes from 0.3 to 0.8 and the light from 0.35 to
      // 0.95.
      shade.opacity = 0.3 + 0.5 * cracked;
      light.opacity = 0.35 + 0.6 * cracked;
    },
    // Frees only what was made here; the model's geometry and the `glow` texture are left to their
    // owners.
    dispose() {
      mixer.stopAllAction().uncacheRoot(model);
      shade.dispose();
      light.dispose();
    },
  };
}
