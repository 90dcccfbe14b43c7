// The welcome: a name, a starter, and straight into the first battle. Lean, the name is made up and asked for later.
import './welcome.css';
import { MVFunnel } from '../../../base/backend/funnel';
import { render } from '../../../base/ui/navigation';
import { onDemand } from '../../../base/ui/on-demand';
import { MV } from '../../../game/core/registry';
import { nameAutomatically } from '../../../game/meta/onboarding/stages';
import { beginFirstBattle } from '../battle/first-battle';
import { advance, isLean } from '../needs';
import { openStarterStage } from './starter-stage';

const nameStep = onDemand('welcome.name', () => import('./name-step'));

/** Slow pictures never hold the player longer than this. */
const LONGEST_WAIT_MS = 1500;

/** Settles when what it opens with is whole. */
export async function showWelcomeScreen(): Promise<void> {
  if (!isLean()) {
    await nameStep.load();
    askForName();
    return;
  }
  advance((save) => nameAutomatically(save, Math.random));
  const { el } = openStarterStage({ onPicked: beginFirstBattle });
  const pictures = [...el.querySelectorAll<HTMLImageElement>('.is-shown, .creature-art')];
  const patienceEnds = new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS));
  await Promise.race([Promise.allSettled(pictures.map((picture) => picture.decode())), patienceEnds]);
  announceName();
}

export function showNameCard(): void {
  nameStep.use((code) => code.openNameStep({ isNameOnly: true, onNamed: announceName }));
}

function askForName(): void {
  const onNamed = () => {
    openStarterStage({ onPicked: beginFirstBattle, onBack: askForName });
    announceName();
  };
  nameStep.use((code) => code.openNameStep({ isNameOnly: false, onNamed }));
}

function announceName(): void {
  MVFunnel.mark('named');
  render();
  MV.social.start();
}
