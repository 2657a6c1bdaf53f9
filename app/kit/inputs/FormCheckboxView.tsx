import { StyleSheet, Text } from 'react-native';

import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Row } from '@/app/kit/layouts/boxes';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

interface Base {
  label?: string;
  value: boolean;
  required?: boolean;
  disabled?: boolean;
  checkBoxAccessibilityLabel?: string;
}

/** Of a form: its owner gets the question and the new answer. */
interface Question<Component> extends Base {
  component: Component;
  shareItem?: undefined;
  onChange?: (component: Component, answer: { value: boolean }) => void;
}

/** In a list: its owner gets the row. */
interface Item<Row> extends Base {
  component?: undefined;
  shareItem: Row;
  onChange?: (shareItem: Row) => void;
}

/** By itself: its owner gets the value from before the tap. */
interface Plain extends Base {
  component?: undefined;
  shareItem?: undefined;
  onChange?: (value: boolean) => void;
}

type FormCheckboxViewProps<Component, Row> = Question<Component> | Item<Row> | Plain;

/** A check box after its label. Without `onChange` it only shows the value, and a tap goes to the row around it. */
export function FormCheckboxView<Component extends object, Row extends object>(
  props: FormCheckboxViewProps<Component, Row>,
) {
  const { label, value, required = false, disabled, checkBoxAccessibilityLabel: name } = props;
  const { component, shareItem } = props;
  // Which of its forms it has, the other inputs tell.
  const onChange = props.onChange as ((first: unknown, answer?: object) => void) | undefined;
  const toggle = () => {
    if (component) onChange?.(component, { value: !value });
    else onChange?.(shareItem ?? value);
  };
  return (
    <Row>
      {required && !value ? <FormRequiredView visible accessibilityLabel={`${label ?? ''}-ReqView`} /> : null}
      {label ? (
        <Text {...testProps(label)} style={styles.label}>
          {label}
        </Text>
      ) : null}
      <CheckBox
        value={value}
        disabled={disabled}
        onValueChange={onChange && toggle}
        accessibilityLabel={name && `${name}-${value}`}
      />
    </Row>
  );
}

const styles = StyleSheet.create({ label: { ...globalSS.fs3, flexGrow: 1, flexShrink: 1 } });
