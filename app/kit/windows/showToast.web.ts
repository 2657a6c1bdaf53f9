import { globalStyles } from '@/app/kit/tokens/globalStyles';

const LONG = 3500;

const style: Partial<CSSStyleDeclaration> = {
  position: 'fixed',
  left: '50%',
  bottom: '72px',
  transform: 'translateX(-50%)',
  boxSizing: 'border-box',
  width: 'max-content',
  maxWidth: 'calc(100% - 48px)',
  padding: '12px 20px',
  borderRadius: '24px',
  font: '14px system-ui, sans-serif',
  textAlign: 'center',
  color: globalStyles.colorWhite,
  background: globalStyles.colorGray800,
  pointerEvents: 'none',
  // Above the windows.
  zIndex: '10000',
};

let shown: HTMLElement | null = null;

/** A short text at the bottom of the page, above everything, that goes away by itself. */
export function showToast(text: string): void {
  shown?.remove();
  const toast = document.createElement('div');
  toast.textContent = text;
  toast.setAttribute('role', 'status');
  toast.dataset.testid = 'toast';
  Object.assign(toast.style, style);
  document.body.append(toast);
  shown = toast;
  setTimeout(() => toast.remove(), LONG);
}
