// Parts of a screen that can be brought up to date by themselves, where a whole redraw would be too much.
import { AsyncDirective, directive } from 'lit-html/async-directive.js';
import type { Markup } from '../../../base/ui/html';

export function patchableParts() {
  const showing = new Set<Part>();

  class Part extends AsyncDirective {
    draw?: () => Markup;

    render(draw: () => Markup): Markup {
      this.draw = draw;
      if (this.isConnected) showing.add(this);
      return draw();
    }

    protected override disconnected(): void {
      showing.delete(this);
    }
  }

  return {
    /** In a template: `${parts.part(() => html`…`)}`. */
    part: directive(Part),
    patch(): void {
      for (const part of [...showing]) part.setValue(part.draw?.());
    },
  };
}
