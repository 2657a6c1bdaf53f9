import { Text } from 'react-native';

import { Switch } from '@/app/kit/controls/Switch';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

interface SwitchRowProps {
  label: string;
  /** The switch's test id, where that isn't the label. Then the label has its own. */
  name?: string;
  value: boolean;
  onValueChange?: (value: boolean) => void;
}

/** A switch at the right of what it stands for. */
export const SwitchRow = ({ label, name, ...toggle }: SwitchRowProps) => (
  <Row>
    <Text {...testProps(name && label)} style={[globalSS.fs3, globalSS.flex1, globalSS.mr8]}>
      {label}
    </Text>
    <Switch {...toggle} accessibilityLabel={name ?? label} />
  </Row>
);

/** The same, with its state in the switch's test id. */
export const StatedSwitchRow = (row: Omit<SwitchRowProps, 'name'>) => (
  <SwitchRow {...row} name={`${row.label} Toggle Switch ${row.value}`} />
);
