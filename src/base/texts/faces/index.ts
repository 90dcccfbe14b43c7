// The game's own faces know Latin letters only. These languages bring one more, cut into ranges of letters, of which
// the browser fetches those that it meets.
import { own } from '../../../game/core/own';
import { currentLanguage } from '../../../game/core/texts';

const FACES = {
  ja: { name: 'Mochiy Pop One', load: () => import('./ja.css') },
  ko: { name: 'Bagel Fat One', load: () => import('./ko.css') },
  'zh-Hant': { name: 'Noto Sans TC', load: () => import('./zh-Hant.css') },
};

export async function loadFaces(language: string): Promise<void> {
  await own(FACES, language)?.load();
}

/** What `--display` is to a style sheet, for words that are drawn on a canvas. */
export function displayFaces(): string {
  return `"Lilita One",${ownFace()}"Nunito Sans",system-ui,sans-serif`;
}

/** The same for `--text`. */
export function textFaces(): string {
  return `"Nunito Sans",system-ui,${ownFace()}sans-serif`;
}

function ownFace(): string {
  const face = own(FACES, currentLanguage());
  return face ? `"${face.name}",` : '';
}
