// The creature viewer's page. Hosts lay it over a creature's picture and drive it by messages.
import { startFramePacks } from '../base/platform/packs/frame-packs';
import { connectPage } from '../base/platform/page-services';
import { startCreatureViewer } from '../stage/viewers/creature/start';

connectPage();
startFramePacks();

const canvas = document.querySelector('canvas');
if (!canvas) throw new Error('the creature viewer lacks its canvas');
startCreatureViewer(canvas);
