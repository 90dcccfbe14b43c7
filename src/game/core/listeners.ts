import { attempt } from './report';

/** Those who want to hear of something. */
export class Listeners<News extends unknown[] = []> {
  private readonly listeners = new Set<(...news: News) => unknown>();

  /** A listener's failure is reported under `tag`, and keeps no other from hearing. */
  constructor(private readonly tag: string) {}

  /** Returns what takes it off again. */
  add(listener: (...news: News) => unknown): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  tell(...news: News): void {
    for (const listener of [...this.listeners]) attempt(this.tag, () => listener(...news));
  }
}
