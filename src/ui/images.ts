/** Built-in pictures. The hero: a student at her desk, Santiago behind her. */
export const images = { homeHero: require('./home-hero.jpg') };
