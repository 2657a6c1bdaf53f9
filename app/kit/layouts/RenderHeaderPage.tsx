import type { PropsWithChildren, ReactNode } from 'react';

import { FormModalHeader, type FormModalHeaderProps } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { BottomContainer } from './BottomContainer';
import { Page } from './boxes';

export interface RenderHeaderPageProps extends PropsWithChildren {
  formModalHeaderProps?: FormModalHeaderProps;
  bottomContainerChildren?: ReactNode;
  /** Shows the page in a window of its own; the back key then does what the header's left control does. */
  isModal?: boolean;
  /** What is entered here before it is stored; see `useUnsavedInput`. */
  input?: unknown;
  /** Where that has come back after the app's end: what it is compared with. */
  stored?: unknown;
  /** The window holds no input, so nothing waits for it. */
  givesWay?: boolean;
}

/** Stands inside the page, and so in its window. */
function Input({ value, stored }: { value: unknown; stored: unknown }): null {
  useUnsavedInput(value, { stored });
  return null;
}

export function RenderHeaderPage({
  formModalHeaderProps,
  bottomContainerChildren,
  isModal,
  input,
  stored,
  givesWay,
  children,
}: RenderHeaderPageProps) {
  const page = (
    <Page>
      <Input value={input} stored={stored} />
      <FormModalHeader {...formModalHeaderProps} />
      {children}
      {bottomContainerChildren ? <BottomContainer>{bottomContainerChildren}</BottomContainer> : null}
    </Page>
  );
  return isModal ? (
    <RenderModalView givesWay={givesWay} onBackPressed={formModalHeaderProps?.onCancel}>
      {page}
    </RenderModalView>
  ) : (
    page
  );
}
