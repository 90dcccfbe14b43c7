// The match page. The app shows it in a frame and drives it through `window.MV3D`.
import '../base/ui/look.css';
import { startFramePacks } from '../base/platform/packs/frame-packs';
import { connectPage } from '../base/platform/page-services';
import { installMatchPage } from '../stage/match3d/runtime/install-page';

connectPage();
startFramePacks();

const canvas = document.querySelector('canvas');
const root = document.getElementById('ui');
if (!canvas || !root) throw new Error('the match page lacks its canvas or its HUD root');
installMatchPage(canvas, root);
