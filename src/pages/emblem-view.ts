// The emblem viewer's page. Its host lays it over a flat rank emblem.
import { connectPage } from '../base/platform/page-services';
import { startEmblemViewer } from '../stage/viewers/emblem/start';

connectPage();

const canvas = document.querySelector('canvas');
if (!canvas) throw new Error('the emblem viewer lacks its canvas');
startEmblemViewer(canvas);
