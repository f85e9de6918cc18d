/** Built-in pictures. The hero is the landscape of `WelcomeIllustration`, wide enough for every window. */
export const images = { homeHero: require('./home-hero.jpg') };
