/*
 * Draws rows in one window with a second window that opens over them, empties the rows meanwhile,
 * and checks when the screen lets them go.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { RenderModalView } from './RenderModalView';
import { useLasting } from './useLasting';

function Rows({ rows, isOpen }: { rows: string[]; isOpen: boolean }) {
  const kept = useLasting(rows);
  return (
    <>
      <Text>{`Rows: ${kept.join()}`}</Text>
      {isOpen ? (
        <RenderModalView>
          <Text>Editor</Text>
        </RenderModalView>
      ) : null}
    </>
  );
}

test('what a download takes away stays until the window over it is closed, but not for the window around it', () => {
  const draw = (rows: string[], isOpen: boolean) => (
    <RenderModalView>
      <Rows rows={rows} isOpen={isOpen} />
    </RenderModalView>
  );
  const { rerender } = render(draw(['form'], true));
  rerender(draw([], true));
  screen.getByText('Rows: form');
  rerender(draw([], false));
  // The surrounding window is still open here, so the empty list shows that only a window opened
  // later keeps the old rows.
  screen.getByText('Rows: ');
});
