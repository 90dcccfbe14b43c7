// A time that keeps itself up to date where it stands, without a redraw.
import { AsyncDirective, directive } from 'lit-html/async-directive.js';
import { Lifetime } from '../../platform/lifetime';
import type { Content } from '../html';

class Ticking extends AsyncDirective {
  private lifetime?: Lifetime;
  private read: () => Content = () => '';

  render(read: () => Content, everyMs = 1000): Content {
    this.read = read;
    if (this.isConnected && !this.lifetime) {
      this.lifetime = new Lifetime('countdown');
      this.lifetime.every(everyMs, () => document.hidden || this.setValue(this.read()));
    }
    return read();
  }

  protected override disconnected(): void {
    this.lifetime?.end();
    this.lifetime = undefined;
  }
}

/** In a template: `${ticking(() => formatEndsIn(endsAt - Date.now()))}`. It stops when it leaves the page. */
export const ticking = directive(Ticking);
