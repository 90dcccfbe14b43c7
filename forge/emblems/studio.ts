// Draws one emblem at rest, without the light that plays around it.
import { EmblemStage } from '../../src/stage/viewers/emblem/stage';
import { tierOf } from '../../src/stage/viewers/protocol/emblems';

declare global {
  var photographEmblem: (tierName: string) => string;
}

const canvas = document.createElement('canvas');
const stage = new EmblemStage(canvas, { pixelRatio: 3, hasBloom: false, zoom: 0.85 });
const actor = stage.addActor('rookie');

globalThis.photographEmblem = (tierName) => {
  actor.setTier(tierOf(tierName));
  stage.advance(0);
  // Only the emblem's own parts have names.
  actor.slot.traverse((part) => {
    part.visible = Boolean(part.name) || part.children.length > 0;
  });
  stage.renderer.render(stage.scene, stage.camera);
  return canvas.toDataURL();
};
