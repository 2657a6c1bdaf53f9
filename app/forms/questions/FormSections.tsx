import type { View } from 'react-native';

import type { LiveForm } from '@/app/forms/engine/LiveForm';
import type { FormSection } from '@/app/forms/engine/template';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

export interface FormSectionsProps {
  form: LiveForm;
  sections: readonly FormSection[];
  errorList?: readonly string[];
  readOnly?: boolean;
  allowSignatureEdit?: boolean;
  updateReferenceList: (question: { componentId: string; reference: View }) => () => void;
}

export const FormSections = (_: FormSectionsProps) => <ComingSoon />;
