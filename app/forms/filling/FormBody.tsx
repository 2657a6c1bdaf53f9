import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { Text, View, type ScrollView } from 'react-native';

import type { OpenedForm } from '@/app/forms/engine/openForm';
import { FormSections, type FormSectionsProps } from '@/app/forms/questions/FormSections';
import { useAfterDrawing } from '@/app/kit/hooks/useAfterDrawing';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

interface FormBodyProps extends Pick<
  FormSectionsProps,
  'sections' | 'errorList' | 'readOnly' | 'allowSignatureEdit'
> {
  id: string;
  opened: OpenedForm;
  /** Follows the last question. */
  children?: ReactNode;
}

/** How far below the edge a question stands that was scrolled to. */
const MARGIN = 3;

/** The questions that the last check has refused, until the next answer. */
export function useErrorList({ form }: OpenedForm) {
  const [errorList, setErrorList] = useState<readonly string[]>();
  useEffect(() => errorList && form.onUpdateItem(() => setErrorList(undefined)), [form, errorList]);
  return [errorList, setErrorList] as const;
}

/** The title and the questions of a form, scrolling. It goes to the first of those that were refused. */
export function FormBody({ id, opened: { form, template }, errorList, children, ...shown }: FormBodyProps) {
  const { sections } = shown;
  const afterDrawing = useAfterDrawing();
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

  // Also when a page is chosen that stood there before, under the list of pages.
  useEffect(() => {
    afterDrawing(() => {
      const first = errorList?.find((id) => references.has(id));
      if (!first || !content.current) return;
      references
        .get(first)
        ?.measureLayout(content.current, (_x, y) => scroller.current?.scrollTo({ y: y - MARGIN }));
    });
  }, [errorList, sections, references, afterDrawing]);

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
        {children}
      </View>
    </ScrollViewBase>
  );
}
