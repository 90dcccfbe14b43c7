// Photographs one piece of scenery as the sanctuary's 3D view shows it at noon, without its ground.
import { WebGLRenderer } from 'three';
import { stillRendererSetup } from '../../src/stage/kit3d/still-light';
import { aimCamera } from '../../src/stage/viewers/sanctuary/camera';
import { installGrade } from '../../src/stage/viewers/sanctuary/grade';
import { Daylight } from '../../src/stage/viewers/sanctuary/light';
import type { SceneryKind } from '../../src/stage/viewers/sanctuary/scenery/catalogue';
import { SceneryLayer } from '../../src/stage/viewers/sanctuary/scenery/scenery-layer';
import type { Theme } from '../../src/stage/viewers/sanctuary/scenery/themes';
import { ViewStage } from '../../src/stage/viewers/sanctuary/view-stage';
import { PHOTOGRAPH } from './photograph';

declare global {
  /** `zoom` enlarges small pieces. */
  var photographPiece: (kind: SceneryKind, theme: Theme, zoom: number) => string;
}

const EXPOSURE = 0.86;
/** Map pixels, as large as an obstacle, so that shadows are as sharp as in the game. */
const PIECE_SIZE = 100;

installGrade();
const canvas = document.createElement('canvas');
const renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true, preserveDrawingBuffer: true });
stillRendererSetup(renderer);
renderer.setClearColor(0, 0);

// Builds a fresh stage and layer for each piece, draws once and returns a PNG data URL without
// waiting for anything.
globalThis.photographPiece = (kind, theme, zoom) => {
  const { side, unit, foot } = PHOTOGRAPH;
  const stage = new ViewStage(renderer, () => {});
  const light = new Daylight(stage, EXPOSURE);
  const layer = new SceneryLayer({ uTime: stage.uniforms.uTime, detail: 1, sway: false, inked: true });
  // A zoom of 3 makes the piece 300 map units large, which at the scale of 2.6 below spans 780 of
  // the 1240 pixels.
  layer.addPiece({ kind, theme, seed: 0, x: 0, y: 0, size: PIECE_SIZE * zoom, yaw: 0 });
  layer.commit();
  // The framing measures whatever isn't transparent, so a visible shadow would widen the piece's
  // bounds.
  for (const mesh of layer.root.children) mesh.visible = mesh.name !== 'shadows';
  stage.add(layer.root, 'scenery');
  const scale = unit / PIECE_SIZE;
  renderer.setSize(side, side, false);
  // The camera aims at (620 - 930) / 2.6, about -119, so the piece at 0 appears 310 pixels below
  // the middle, at row 930. The framing counts on that row as the foot.
  aimCamera(stage.camera, { cx: 0, cy: (side / 2 - foot) / scale, s: scale }, side, side);
  light.renewShadows({ x: 0, y: 0 });
  renderer.render(stage.scene, stage.camera);
  // The canvas already holds the drawn pixels, so the layer can go before they are read.
  layer.dispose();
  return canvas.toDataURL();
};
