// The 3D ground of a walk. Its host lays it under the walk's canvas and tells it where everything is.
import { startFramePacks } from '../base/platform/packs/frame-packs';
import { connectPage } from '../base/platform/page-services';
import { startExploreViewer } from '../stage/viewers/explore/start';

connectPage();
startFramePacks();

const canvas = document.querySelector('canvas');
if (!canvas) throw new Error('the explore viewer lacks its canvas');
startExploreViewer(canvas);
