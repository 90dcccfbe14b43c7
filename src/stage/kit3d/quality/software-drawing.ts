// Whether this browser draws 3D without a graphics card. It is asked before there is a stage, so it makes a
// context of its own and gives it back at once.
import { attempt } from '../../../game/core/report';

const SOFTWARE_RENDERER = /swiftshader|llvmpipe|softpipe|software|basic render/i;

export function drawsInSoftware(): boolean {
  return SOFTWARE_RENDERER.test(attempt('quality.renderer', rendererName) ?? '');
}

function rendererName(): string {
  const gl = document.createElement('canvas').getContext('webgl2');
  if (!gl) return '';
  const unmasked = gl.getExtension('WEBGL_debug_renderer_info')?.UNMASKED_RENDERER_WEBGL;
  const name = String(gl.getParameter(unmasked ?? gl.RENDERER));
  gl.getExtension('WEBGL_lose_context')?.loseContext();
  return name;
}
