// A renderer without a graphics card, for tests and benches: it updates matrices and counts what would be drawn.

import { InstancedMesh, Mesh, NoToneMapping, type WebGLRenderTarget } from 'three';
import { setFields } from '../../../game/core/records';
import { isDrawn } from '../models/resources';
import type { StageRenderer } from '../renderer/renderer';

/**
 * The two extra fields let a test read the ratio last set and how many renders came with a shadow
 * update requested.
 */
interface NullRenderer extends StageRenderer {
  pixelRatio: number;
  shadowDraws: number;
}

export function nullRenderer(): NullRenderer {
  const size = { width: 1, height: 1 };
  // Also handed out as info.render, so it has to be changed in place; a fresh object would leave
  // readers with old counts.
  const drawn = { calls: 0, triangles: 0 };
  let target: WebGLRenderTarget | null = null;
  const renderer: NullRenderer = {
    pixelRatio: 1,
    shadowDraws: 0,
    autoClear: true,
    toneMapping: NoToneMapping,
    toneMappingExposure: 1,
    shadowMap: { enabled: false, needsUpdate: false },
    info: {
      render: drawn,
      memory: { geometries: 0, textures: 0 },
      // Counts add up over successive render calls until this is called, which Stage does once per
      // frame.
      reset: () => void setFields(drawn, { calls: 0, triangles: 0 }),
    },
    properties: { get: () => ({ currentProgram: {} }) },
    setPixelRatio: (pixelRatio) => void setFields(renderer, { pixelRatio }),
    setSize: (width, height) => void setFields(size, { width, height }),
    // Rounds down after scaling: 101 by 51 at ratio 1.5 gives 151 by 76.
    getDrawingBufferSize: (into) =>
      into.set(size.width, size.height).multiplyScalar(renderer.pixelRatio).floor(),
    getRenderTarget: () => target,
    setRenderTarget(next) {
      target = next;
    },
    render(scene, camera) {
      if (renderer.shadowMap.needsUpdate) renderer.shadowDraws++;
      // Cleared so that one request is counted once, however many renders follow.
      renderer.shadowMap.needsUpdate = false;
      scene.updateMatrixWorld();
      camera.updateMatrixWorld();
      scene.traverseVisible((object) => {
        // Skips only this object; its children are still visited. Nothing is culled by the
        // camera's view, so objects outside it count too.
        if (!isDrawn(object) || !object.layers.test(camera.layers)) return;
        drawn.calls++;
        if (object instanceof Mesh) drawn.triangles += trianglesOf(object);
      });
    },
    // Resolves at once, so code that awaits compilation runs on without a graphics card.
    compileAsync: async () => {},
    initTexture() {},
    forceContextLoss() {},
    dispose() {},
  };
  return renderer;
}

function trianglesOf(mesh: Mesh): number {
  // An indexed geometry counts its index entries, any other its positions, and one with neither
  // counts 0.
  const corners = mesh.geometry.index?.count ?? mesh.geometry.getAttribute('position')?.count ?? 0;
  // An indexed box has 36 corners, hence 12 triangles; ten instances of it make 120.
  return (corners / 3) * (mesh instanceof InstancedMesh ? mesh.count : 1);
}
