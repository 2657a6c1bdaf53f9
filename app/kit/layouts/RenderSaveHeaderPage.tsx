import type { FormModalHeaderProps } from '@/app/kit/windows/FormModalHeader';
import { translator } from '@/app/strings/translator';
import { RenderHeaderPage, type RenderHeaderPageProps } from './RenderHeaderPage';

export interface RenderSaveHeaderPageProps extends RenderHeaderPageProps {
  title?: string;
  onCancelPressed?: () => void;
  onSavePressed?: FormModalHeaderProps['onSubmit'];
  saveEnabled?: boolean;
}

/** A page to cancel or save. Its header's labels and icons may be replaced, not its title and what it does. */
export const RenderSaveHeaderPage = ({
  title,
  onCancelPressed,
  onSavePressed,
  saveEnabled = true,
  formModalHeaderProps,
  ...page
}: RenderSaveHeaderPageProps) => (
  <RenderHeaderPage
    {...page}
    formModalHeaderProps={{
      labelLeft: translator('global.cancel'),
      isLeftEnabled: true,
      labelRight: translator('global.save'),
      ...formModalHeaderProps,
      label: title,
      isRightEnabled: saveEnabled,
      onCancel: onCancelPressed,
      onSubmit: onSavePressed,
    }}
  />
);
