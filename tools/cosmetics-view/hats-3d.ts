// Takes a picture of a creature's model with a hat on, in the light of the stills.
import { Box3, Scene, Vector2, Vector3, WebGLRenderer } from 'three';
import type { SpeciesId } from '../../src/game/rules/creatures';
import { seatHat } from '../../src/stage/kit3d/hats/seat-hat';
import { modelUrl } from '../../src/stage/kit3d/models/catalog';
import { cloneModel } from '../../src/stage/kit3d/models/clone-model';
import { loadModel } from '../../src/stage/kit3d/models/model-loader';
import {
  collectVertices,
  stillCamera,
  stillLightRig,
  stillRendererSetup,
} from '../../src/stage/kit3d/still-light';

/** Of the picture's height, with room above for the hat. */
const FILL = 0.72;

/**
 * Created by the first call and kept for the later ones, so a whole sheet of pictures needs one
 * WebGL context.
 */
let renderer: WebGLRenderer | undefined;

export async function photograph(
  sp: SpeciesId,
  stage: number,
  id: string,
  side: number,
): Promise<ImageBitmap> {
  const model = cloneModel((await loadModel(modelUrl(sp, 'foe', stage))).scene);
  const scene = new Scene().add(model);
  const camera = stillCamera();
  scene.updateMatrixWorld(true);
  const box = new Box3().setFromPoints(collectVertices(model));
  const { x, y, z } = box.getSize(new Vector3());
  // The view height is taken at the camera's distance from the origin. With a view 4 high and a
  // box 1 wide, 2 high and 1 deep, the scale is 0.72 * 4 / 2 = 1.44, and the model becomes 2.88
  // high.
  const scale =
    (FILL * camera.getViewSize(camera.position.length(), new Vector2()).y) / Math.max(x, y, 0.7 * z);
  model.scale.multiplyScalar(scale);
  model.position.copy(
    box
      .getCenter(new Vector3())
      .setY(0.62 * y)
      .multiplyScalar(-scale),
  );
  seatHat(model, { id, sp, wobble: false });
  stillLightRig(scene);

  renderer ??= new WebGLRenderer({ alpha: true, antialias: true });
  stillRendererSetup(renderer);
  renderer.setSize(side, side);
  renderer.render(scene, camera);
  // Nothing is awaited between `loadModel` and this copy, so calls running side by side can't draw
  // over each other's picture on the shared canvas.
  return createImageBitmap(renderer.domElement);
}
