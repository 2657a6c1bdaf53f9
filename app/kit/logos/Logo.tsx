/*
 * Picks one of four logo drawings by the `LOGO_NAME` setting, with the size for each fixed here,
 * except for one that is drawn at its own default.
 */
import { settings } from '@/platform/settings';
import { KorvaneLogoSVG } from './KorvaneLogoSVG';
import { OndramarkLogoSVG } from './OndramarkLogoSVG';
import { TesmorLogoSVG } from './TesmorLogoSVG';
import { VerantikoLogoSVG } from './VerantikoLogoSVG';

/** The logo of the edition that this build is. */
export function Logo() {
  switch (settings.LOGO_NAME) {
    case 'Ondramark':
      return <OndramarkLogoSVG width={228} height={154} />;
    case 'Verantiko':
      return <VerantikoLogoSVG width={300} />;
    case 'Tesmor':
      return <TesmorLogoSVG />;
    // A name that matches no case ends here too, so there is no setting that leaves the place
    // empty.
    default:
      return <KorvaneLogoSVG width={228} height={150} />;
  }
}
