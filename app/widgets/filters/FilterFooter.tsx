/*
 * Puts a reset button and a result button side by side. Both texts come ready from the caller, and
 * the handlers are called without the press event.
 */
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';

interface FilterFooterProps {
  reset: string;
  /** Tells how many rows pass the filters. */
  result: string;
  /**
   * Goes to the result button, whose text changes with the count and so is a poor handle for
   * tests.
   */
  resultID?: string;
  onReset: () => void;
  onShow: () => void;
}

/** Below every filter screen. */
export const FilterFooter = ({ reset, result, resultID, onReset, onShow }: FilterFooterProps) => (
  <Row spaceBetween>
    <Button text={reset} showCardStyle={false} onPress={() => onReset()} style={globalSS.flex_shrink1} />
    <Button
      testID={resultID}
      text={result}
      buttonType={ButtonTypes.SECONDARY}
      onPress={() => onShow()}
      style={globalSS.flex_shrink1}
    />
  </Row>
);
