import type { PropsWithChildren, ReactNode } from 'react';

import { FormModalHeader, type FormModalHeaderProps } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { BottomContainer } from './BottomContainer';
import { Page } from './boxes';

export interface RenderHeaderPageProps extends PropsWithChildren {
  formModalHeaderProps?: FormModalHeaderProps;
  bottomContainerChildren?: ReactNode;
  /** Shows the page in a window of its own; the back key then does what the header's left control does. */
  isModal?: boolean;
  /** The window holds no input, so nothing waits for it. */
  givesWay?: boolean;
}

export function RenderHeaderPage({
  formModalHeaderProps,
  bottomContainerChildren,
  isModal,
  givesWay,
  children,
}: RenderHeaderPageProps) {
  const page = (
    <Page>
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
