import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import { GoogleG } from './GoogleG';

interface GoogleSignInButtonProps {
  onClick: () => void;
  disabled?: boolean;
  fullWidth?: boolean;
  label?: string;
}

export function GoogleSignInButton({ label, ...rest }: GoogleSignInButtonProps) {
  const t = useT();
  return (
    <Button {...rest} kind="ghost" size="lg" icon={<GoogleG />}>
      {label ?? t('Sign in with Google')}
    </Button>
  );
}
