// The sanctuary in 3D. Its host lays it behind the sanctuary's map and tells it what stands where.
import { startFramePacks } from '../base/platform/packs/frame-packs';
import { connectPage } from '../base/platform/page-services';
import { startSanctuaryView } from '../stage/viewers/sanctuary/start';

connectPage();
startFramePacks();

const canvas = document.querySelector('canvas');
if (!canvas) throw new Error('the sanctuary view lacks its canvas');
startSanctuaryView(canvas);
