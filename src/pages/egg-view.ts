// The egg viewer's page. Its host lays it over the whole window and tells it where the eggs are.
import { startFramePacks } from '../base/platform/packs/frame-packs';
import { connectPage } from '../base/platform/page-services';
import { startEggViewer } from '../stage/viewers/egg/start';

connectPage();
startFramePacks();

const canvas = document.querySelector('canvas');
if (!canvas) throw new Error('the egg viewer lacks its canvas');
startEggViewer(canvas);
