/** Chile's regions from north to south, by their ISO 3166-2 code and by the number that official lists give them. */
export const ADMISSION_REGIONS = [
  { code: 'CL-AP', number: 15, name: 'Arica y Parinacota' },
  { code: 'CL-TA', number: 1, name: 'Tarapacá' },
  { code: 'CL-AN', number: 2, name: 'Antofagasta' },
  { code: 'CL-AT', number: 3, name: 'Atacama' },
  { code: 'CL-CO', number: 4, name: 'Coquimbo' },
  { code: 'CL-VS', number: 5, name: 'Valparaíso' },
  { code: 'CL-RM', number: 13, name: 'Metropolitana de Santiago' },
  { code: 'CL-LI', number: 6, name: "Libertador General Bernardo O'Higgins" },
  { code: 'CL-ML', number: 7, name: 'Maule' },
  { code: 'CL-NB', number: 16, name: 'Ñuble' },
  { code: 'CL-BI', number: 8, name: 'Biobío' },
  { code: 'CL-AR', number: 9, name: 'La Araucanía' },
  { code: 'CL-LR', number: 14, name: 'Los Ríos' },
  { code: 'CL-LL', number: 10, name: 'Los Lagos' },
  { code: 'CL-AI', number: 11, name: 'Aysén del General Carlos Ibáñez del Campo' },
  { code: 'CL-MA', number: 12, name: 'Magallanes y de la Antártica Chilena' },
] as const;
