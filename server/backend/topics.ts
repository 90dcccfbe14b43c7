// Passes the store's notices to whoever listens for one of their topics.
import { attempt } from '../../src/game/core/report';
import type { Notice } from './store/driver';

export class Topics {
  private readonly listeners = new Map<string, Set<() => void>>();

  /** Returns its end. */
  listen(topics: readonly string[], listener: () => void): () => void {
    // A listener given again for a topic is held once there, so the first end to run removes it.
    for (const topic of topics)
      this.listeners.set(topic, (this.listeners.get(topic) ?? new Set()).add(listener));
    return () => {
      for (const topic of topics) {
        const others = this.listeners.get(topic);
        // Only whoever removes the last listener drops the topic, and a second call of the end
        // changes nothing.
        if (others?.delete(listener) && !others.size) this.listeners.delete(topic);
      }
    };
  }

  tell(notice: Notice): void {
    const topics = notice === 'everything' ? [...this.listeners.keys()] : notice;
    // Gathered before the first call: a listener under two of the topics runs once, and one that
    // ends or joins meanwhile doesn't alter this round.
    const concerned = new Set(topics.flatMap((topic) => [...(this.listeners.get(topic) ?? [])]));
    for (const listener of concerned) attempt('backend.topic', listener);
  }
}
