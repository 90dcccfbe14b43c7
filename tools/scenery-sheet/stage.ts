// The sanctuary's own camera and light, over a lawn, for looking at scenery alone.
import { Mesh, MeshStandardMaterial, PlaneGeometry, WebGLRenderer } from 'three';
import { urlSwitch } from '../../src/base/platform/address';
import { stillRendererSetup } from '../../src/stage/kit3d/still-light';
import { aimCamera, type MapPlace } from '../../src/stage/viewers/sanctuary/camera';
import { installGrade } from '../../src/stage/viewers/sanctuary/grade';
import { Daylight } from '../../src/stage/viewers/sanctuary/light';
import { DEPTH_SCALE } from '../../src/stage/viewers/sanctuary/shared';
import { ViewStage } from '../../src/stage/viewers/sanctuary/view-stage';

const EXPOSURE = 0.86;

/**
 * The caller adds its things to `stage.world` and then calls `render` itself; opening the stage
 * draws nothing.
 */
export interface SheetStage {
  stage: ViewStage;
  render(): void;
}

/** `hour` in the address sets the time of day. */
export function openStage(place: MapPlace): SheetStage {
  installGrade();
  const canvas = document.querySelector('canvas') ?? undefined;
  // Drawn once and not in a loop, so the buffer is preserved and the picture can still be read
  // later. Without a canvas in the page, three.js makes its own.
  const renderer = new WebGLRenderer({ canvas, antialias: true, preserveDrawingBuffer: true });
  stillRendererSetup(renderer);
  renderer.setPixelRatio(devicePixelRatio);
  // `false` leaves the canvas's style alone; only its drawing buffer takes the size, times the
  // pixel ratio set before.
  renderer.setSize(innerWidth, innerHeight, false);
  renderer.setClearColor(0x4aa5e0);
  const stage = new ViewStage(renderer, () => {});
  const light = new Daylight(stage, EXPOSURE);
  light.setHour(Number(urlSwitch('hour') ?? 12));
  aimCamera(stage.camera, place, innerWidth, innerHeight);
  // Shadows are renewed round the middle of the view before each drawing, so they can take in what
  // was added since the stage was opened.
  const render = () => {
    light.renewShadows({ x: place.cx, y: place.cy });
    renderer.render(stage.scene, stage.camera);
  };
  return { stage, render };
}

/** A flat piece of ground, in map pixels. */
export function lawn(x: number, y: number, width: number, depth: number, color: number): Mesh {
  const material = new MeshStandardMaterial({ color, roughness: 1 });
  // Depth is shortened by the same factor as the position below, so lawns laid a cell apart meet
  // without gap or overlap.
  const mesh = new Mesh(new PlaneGeometry(width, depth * DEPTH_SCALE), material);
  // A plane stands upright at first; the quarter turn lays it flat with its face up.
  mesh.rotation.x = -Math.PI / 2;
  mesh.position.set(x, 0, y * DEPTH_SCALE);
  mesh.receiveShadow = true;
  return mesh;
}
