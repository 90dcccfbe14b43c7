// npx tsx tools/sanctuary-view/shoot.ts out=/tmp/island.png island=fire hour=23 zoom=0.5 wait=3000 width=844 height=390
// Takes a picture of the sanctuary's 3D view. All other words are switches of the development page beside this file.
import { openDevPage } from '../dev-page';

const words = new URLSearchParams(process.argv.slice(2).join('&'));
const take = (name: string, usual: string) => {
  const value = words.get(name) ?? usual;
  words.delete(name);
  return value;
};
const out = take('out', 'sanctuary.png');
const wait = Number(take('wait', '4000'));
const size = { width: Number(take('width', '844')), height: Number(take('height', '390')) };

const { page, problems, close } = await openDevPage(`/tools/sanctuary-view/?bare=1&${words}`, size);
try {
  await page.waitForSelector('body[data-ready]', { state: 'attached' });
  // The scenery follows behind the first picture.
  await page.waitForTimeout(wait);
  await page.screenshot({ path: out });
  const view = page.frames().find((frame) => frame.url().includes('sanctview'));
  console.log(await view?.evaluate('JSON.stringify({ ...__sanct.info(), triangles: __sanct.breakdown() })'));
} finally {
  for (const problem of problems) console.log(problem);
  await close();
}
