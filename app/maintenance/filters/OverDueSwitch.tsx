import { Text } from 'react-native';

import { Switch } from '@/app/kit/controls/Switch';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';

interface OverDueSwitchProps {
  showOverDueString: string;
  switchValue: boolean;
  onToggleChange: (value: boolean) => void;
}

/** Shows or hides a kind of work: what is overdue, complete, or lacks a reading. */
export const OverDueSwitch = ({ showOverDueString, switchValue, onToggleChange }: OverDueSwitchProps) => (
  <Row spaceBetween>
    <Text style={[globalSS.fs3, globalSS.flex_shrink1, globalSS.mr8]}>{showOverDueString}</Text>
    <Switch value={switchValue} onValueChange={onToggleChange} accessibilityLabel={showOverDueString} />
  </Row>
);
