// Draws one egg at rest, as the egg viewer would.
import { Clutch } from '../../src/stage/viewers/egg/clutch';
import { openEggRenderer } from '../../src/stage/viewers/egg/start';
import { eggsOf } from '../../src/stage/viewers/protocol/eggs';

declare global {
  var photographEgg: (art: string, place: object) => Promise<string>;
}

const canvas = document.createElement('canvas');
const clutch = new Clutch(openEggRenderer(canvas, (_, fields) => console.error(fields)));
clutch.resize(innerWidth, innerHeight);

globalThis.photographEgg = async (art, place) => {
  // The picture is handed over under the same address that the egg below names as its art.
  clutch.absorbArt(art, await createImageBitmap(await (await fetch(art)).blob()));
  clutch.show(eggsOf([{ id: 1, art, ...place }]));
  // There is no await between the drawing and the reading, so the canvas is read in the same task
  // that painted it.
  clutch.draw(0, { isAtRest: true });
  return canvas.toDataURL();
};
