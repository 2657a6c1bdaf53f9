export const Logo = () => null;
