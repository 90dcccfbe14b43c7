// Draws what the camera rig is thinking. Loaded only with `camdebug` in the address.
import { setStyle, setText } from '../../../base/ui/dom-writes';
import type { Point } from '../../../game/sim';
import type { Game3d } from './game3d';
import './camera-debug.css';

/**
 * Overlays the camera rig's working values on the page, as circles at projected arena points and a
 * block of numbers. Each update projects the rig's points to CSS pixels through the game, draws a
 * circle for each and then rewrites the text. The circle elements are kept from update to update,
 * so the counter of used ones has to be back at zero before the first circle is drawn.
 */
const COLOURS = { anchor: 'yellow', target: 'white', hero: 'lime', threat: 'red' } as const;
const MARK_RADIUS = 8;
const LEGEND = 'yellow dead zone · white target · green fighter 0 · red threats';

export class CamDebug {
  private readonly root = document.createElement('div');
  private readonly readout = document.createElement('pre');
  private readonly circles: HTMLElement[] = [];
  private used = 0;

  constructor(parent: HTMLElement) {
    this.root.className = 'camdebug';
    this.root.append(this.readout);
    parent.append(this.root);
  }

  update(game: Game3d): void {
    const { anchor, deadZone, target, dbg, dolly, cam, frame } = game.rig;
    const centre = game.project(anchor.x, anchor.y);
    const edge = game.project(anchor.x + deadZone, anchor.y);
    this.used = 0;
    // The zone's radius on screen is measured along the arena's x axis. One that projects to 3 px
    // is still drawn with radius 8.
    this.circle(
      centre,
      COLOURS.anchor,
      Math.max(MARK_RADIUS, Math.hypot(edge.x - centre.x, edge.y - centre.y)),
    );
    this.circle(game.project(target.x, target.z), COLOURS.target);
    this.circle(game.project(game.shownPlace(0).x, game.shownPlace(0).y), COLOURS.hero);
    for (const { x, y } of dbg.pts) this.circle(game.project(x, y), COLOURS.threat);
    // If the last update drew 5 circles and this one 4, the fifth is hidden and kept for later
    // threats.
    for (const [index, circle] of this.circles.entries())
      setStyle(circle, 'display', index < this.used ? '' : 'none');

    const lines = [
      `dist ${dbg.dist.toFixed(0)}  pitch ${dbg.pitch.toFixed(1)}  lift ${dbg.lift.toFixed(1)}`,
      `fit ${dbg.fit.toFixed(0)}  dolly ${dolly.toFixed(2)}  view ${dbg.view.w.toFixed(0)} x ${dbg.view.h.toFixed(0)}`,
      `fov ${cam.fov.toFixed(1)}  aspect ${cam.aspect.toFixed(2)}  half width ${dbg.halfW.toFixed(0)}`,
      `framing ${frame.x.toFixed(0)}, ${frame.y.toFixed(0)}  threats ${dbg.pts.length}`,
      LEGEND,
    ];
    setText(this.readout, lines.join('\n'));
  }

  private circle({ x, y }: Point, colour: string, radius = MARK_RADIUS): void {
    this.circles[this.used] ??= this.root.appendChild(document.createElement('i'));
    const circle = this.circles[this.used++];
    setStyle(circle, 'color', colour);
    setStyle(circle, 'width', `${radius * 2}px`);
    // Shifted by the radius to centre the circle on its point: x 100 with radius 8 gives 92 px.
    setStyle(circle, 'translate', `${x - radius}px ${y - radius}px`);
  }
}
