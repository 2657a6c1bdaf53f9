/*
 * Holds the rules for ticking components of a chart and the bar that acts on the ticked ones. The
 * flow object is plain state kept by the screen: toggled computes the next one from the current
 * one and a component, and the screen stores it through its setter. The bar itself knows nothing
 * of the selection; it only reports which action was pressed, and puts a confirmation in front of
 * deleting.
 */
import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';

import type { ChartComponent } from './chartRows';

/** Several components are being ticked. The screen holds this, since its header offers the way out. */
export interface MultiselectComponentFlow {
  enabled: boolean;
  selectedComponents: readonly ChartComponent[];
}

/**
 * The setter takes a finished flow, not an updater function, so a caller computes the next flow
 * from the one it holds.
 */
export interface SelectionProps {
  multiselectComponentFlow: MultiselectComponentFlow;
  setMultiselectComponentFlow: (flow: MultiselectComponentFlow) => void;
}

/**
 * One shared object stands for the idle state. Its list is readonly and toggled builds new arrays,
 * so it must not be changed in place.
 */
export const NO_SELECTION: MultiselectComponentFlow = { enabled: false, selectedComponents: [] };

/**
 * Compares by id, so a component that was read anew still counts as the same one. The result stays
 * enabled even when the last tick goes, which leaves an empty selection; leaving the mode takes
 * NO_SELECTION.
 */
export function toggled(
  { selectedComponents }: MultiselectComponentFlow,
  component: ChartComponent,
): MultiselectComponentFlow {
  // The length tells whether the component was ticked. From [A, B], toggling B leaves [A], which
  // is shorter and is the result; toggling C leaves both, so C goes to the end: [A, B, C].
  const others = selectedComponents.filter(({ id }) => id !== component.id);
  return {
    enabled: true,
    selectedComponents: others.length < selectedComponents.length ? others : [...others, component],
  };
}

/**
 * Only the delete button carries the callback, so cancelling runs nothing.
 */
export const askToDelete = (onPress: () => void): void =>
  showAlertWithMultipleActions(translator('utils.alerts.title.deletetitle'), '', [
    { text: translator('global.cancel'), style: 'cancel' },
    { text: translator('global.delete'), style: 'destructive', onPress },
  ]);

interface SelectionBarProps {
  /** Called once the person has confirmed it. */
  onDelete: () => void;
  /**
   * Runs at once, without a confirmation.
   */
  onChangeSection: () => void;
}

/** Under a chart while components are ticked. */
export const SelectionBar = ({ onDelete, onChangeSection }: SelectionBarProps) => (
  <BottomContainer>
    <Row>
      <Button
        text={translator('global.delete')}
        buttonType={ButtonTypes.ERROR}
        showCardStyle={false}
        style={globalSS.flex1}
        onPress={() => askToDelete(onDelete)}
      />
      <Button
        text={translator('scenes.pmcharts.changesection')}
        showCardStyle={false}
        style={globalSS.flex1}
        onPress={onChangeSection}
      />
    </Row>
  </BottomContainer>
);
