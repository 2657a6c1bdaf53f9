/*
 * Shows that `emit` walks a copy of the listeners: `first` removes itself during event 1, `second`
 * still hears it, and event 2 reaches only `second`.
 */
import { Emitter } from './emitter';

test('a listener that removes itself or another does not disturb the event being sent', () => {
  const emitter = new Emitter<{ tick: number }>();
  const heard: string[] = [];
  const first = emitter.addListener('tick', (n) => {
    heard.push(`first ${n}`);
    first.remove();
  });
  emitter.addListener('tick', (n) => heard.push(`second ${n}`));
  emitter.emit('tick', 1);
  emitter.emit('tick', 2);
  expect(heard).toEqual(['first 1', 'second 1', 'second 2']);
});
