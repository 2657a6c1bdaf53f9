import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

interface CreateEditComponentTaskScreenProps {
  componentTaskID?: string | null;
  componentID?: string | null;
  applicationTypeID?: string | null;
  onModalCancel: () => void;
  onSavePressed: () => void;
}

/** Brings its own window. */
export const CreateEditComponentTaskScreen = (_: CreateEditComponentTaskScreenProps) => <ComingSoon />;
