// Where a chest stands to be photographed: seen from the front, a little from its left and from above.
import {
  DirectionalLight,
  HemisphereLight,
  NeutralToneMapping,
  PerspectiveCamera,
  Scene,
  WebGLRenderer,
} from 'three';
import type { ChestTier } from '../../src/base/ui/art/chests';
import { studioEnvironment } from '../../src/stage/viewers/emblem/studio';
import { buildChest } from './chests';

/**
 * Sets up one renderer, camera and pair of lamps on load, then offers a global function that
 * builds a chest, renders it and returns the picture as a data URL. The function is assigned last,
 * so a page that has it is ready.
 */
declare global {
  var photographChest: (tier: ChestTier) => string;
}

/** In the chests' units, of which a box is two wide. */
const VIEW = { height: 3.15, foot: 0.54, across: 0.02 };
const CAMERA = { fov: 16, yaw: -0.34, pitch: 0.28 };

const renderer = new WebGLRenderer({ antialias: true, alpha: true, preserveDrawingBuffer: true });
renderer.setSize(innerWidth, innerHeight);
renderer.toneMapping = NeutralToneMapping;
renderer.toneMappingExposure = 0.95;

const camera = new PerspectiveCamera(CAMERA.fov, 1, 0.1, 100);
/**
 * Half the view's height over the tangent of half the angle: 1.575 / tan 8° is about 11.2.
 */
const distance = VIEW.height / 2 / Math.tan((CAMERA.fov * Math.PI) / 360);
/**
 * Aiming at 1.035 leaves about 0.54 of the view below the floor.
 */
const middle = VIEW.height / 2 - VIEW.foot;
camera.position.set(
  distance * Math.sin(CAMERA.yaw) * Math.cos(CAMERA.pitch),
  middle + distance * Math.sin(CAMERA.pitch),
  distance * Math.cos(CAMERA.yaw) * Math.cos(CAMERA.pitch),
);
camera.lookAt(VIEW.across, middle, 0);

const sun = new DirectionalLight('#fff2d8', 2);
sun.position.set(-3.5, 5, 4.5);
const side = new DirectionalLight('#9fc4ff', 0.7);
side.position.set(5, 1, 2);

globalThis.photographChest = (tier) => {
  // Adding the lamps to a new scene takes them out of the previous one.
  const scene = new Scene().add(sun, side, new HemisphereLight('#fff8ec', '#8a6a5a', 0.9), buildChest(tier));
  scene.environment = studioEnvironment(renderer);
  renderer.render(scene, camera);
  return renderer.domElement.toDataURL();
};
