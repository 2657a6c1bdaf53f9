import { useHook } from '@/app/kit/hooks/useHook';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { leavingSubject } from '@/KorvaneLib/server/leaving';

/** Covers the app while somebody leaves it: what he began meanwhile would go with the screens. The root draws it once. */
export function LeavingHost() {
  const notice = useHook(leavingSubject);
  return <SaveModal saving={notice !== null} title={notice?.title} cancelPressed={notice?.cancel} />;
}
