// The effects range: any attack or super against a dummy, with frozen clock and chance, as a strip of frames.
// `npm run dev`, then /tools/effects-range/. For whole sheets as files see `sheets.ts`.
import { SPECIES_IDS } from '../../src/game/rules/creatures';
import { isTierName } from '../../src/stage/kit3d/quality/tiers';
import { MOVES } from '../../src/stage/match3d/effects/testing/effects-driver';
import { drawSheet, type Strip } from './strips';

declare global {
  interface Window {
    /** Answers a PNG data address. */
    drawEffectsSheet?: (strips: Strip[], columns: number) => Promise<string>;
  }
}

const form = document.forms[0];
const sheet = document.querySelector<HTMLCanvasElement>('#sheet') ?? document.createElement('canvas');
form.querySelector('select')?.append(...SPECIES_IDS.map((id) => new Option(id)));
form.addEventListener('change', showChoice);
window.drawEffectsSheet = async (strips, columns) => {
  await drawSheet(sheet, strips, columns);
  return sheet.toDataURL();
};
if (location.search !== '?sheets') void showChoice();

function showChoice(): Promise<void> {
  const choice = new FormData(form);
  const tier = choice.get('q');
  const grounds = (['home', 'bright', 'dark'] as const).filter(
    (ground) => choice.get('ground') === ground || (choice.get('ground') === 'both' && ground !== 'home'),
  );
  const strips = grounds.map((ground) => ({
    species: SPECIES_IDS.find((id) => id === choice.get('species')) ?? SPECIES_IDS[0],
    move: MOVES.find((move) => move === choice.get('move')) ?? 'attack',
    aim: (Number(choice.get('aim')) * Math.PI) / 180,
    tier: isTierName(tier) ? tier : 'high',
    foe: choice.has('foe'),
    ground,
  }));
  return drawSheet(sheet, strips, 1);
}
