import { useCallback, useEffect, useImperativeHandle, useRef, useState, type Ref } from 'react';
import { Text, View, type ScrollView } from 'react-native';

import type { OpenedForm } from '@/app/forms/engine/openForm';
import { FormSections, type FormSectionsProps } from '@/app/forms/questions/FormSections';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

export interface FormBodyHandle {
  /** Marks the questions until the next answer, and goes to the first. */
  showErrors(componentIDs: readonly string[]): void;
}

interface FormBodyProps extends Pick<FormSectionsProps, 'sections' | 'readOnly' | 'allowSignatureEdit'> {
  ref?: Ref<FormBodyHandle>;
  id: string;
  opened: OpenedForm;
}

/** How far below the edge a question stands that was scrolled to. */
const MARGIN = 3;

/** The title and the questions of a form, scrolling. */
export function FormBody({ ref, id, opened: { form, template }, ...shown }: FormBodyProps) {
  useEffect(() => form.open(), [form]);
  const scroller = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const [references] = useState(() => new Map<string, View>());
  const updateReferenceList = useCallback<FormSectionsProps['updateReferenceList']>(
    ({ componentId, reference }) => {
      if (references.has(componentId)) return () => undefined;
      references.set(componentId, reference);
      return () => void references.delete(componentId);
    },
    [references],
  );

  const [errorList, setErrorList] = useState<readonly string[]>();
  useEffect(() => errorList && form.onUpdateItem(() => setErrorList(undefined)), [form, errorList]);
  useImperativeHandle(ref, () => ({
    showErrors(componentIDs) {
      setErrorList(componentIDs);
      if (!content.current) return;
      references
        .get(componentIDs[0] ?? '')
        ?.measureLayout(content.current, (_x, y) => scroller.current?.scrollTo({ y: y - MARGIN }));
    },
  }));

  return (
    <ScrollViewBase ref={scroller} {...testProps(id)}>
      <View ref={content} collapsable={false} style={globalSS.p16}>
        {template.title ? (
          <Text role="heading" style={[globalSS.fs4, globalSS.fw_bold]}>
            {template.title}
          </Text>
        ) : null}
        <FormSections
          {...shown}
          form={form}
          errorList={errorList}
          updateReferenceList={updateReferenceList}
        />
      </View>
    </ScrollViewBase>
  );
}
