// The screen behind a match. It stands in the menus' place from the intro until the results are left.
import './screens.css';
import { coverMenus } from '../../base/ui/navigation';
import { pageElement } from '../../base/ui/page';
import { MV } from '../../game/core/registry';
import { attempt } from '../../game/core/report';

export function showMatchScreen(): void {
  pageElement('game').hidden = false;
  coverMenus(true);
}

/** Back to the view that the match was started from. */
export function returnToMenus(): void {
  pageElement('game').hidden = true;
  attempt('lobby.music', () => MV.MVMusic?.setMode('lobby'));
  coverMenus(false);
}
