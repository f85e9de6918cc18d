import type { QuestionBlock } from './authoring';
import cienciasBiologiaBiotecnologiaSaludD14003 from './ciencias/ciencias-biologia-biotecnologia-salud-d14-003';
import cienciasBiologiaCelulaGeneticaD12001 from './ciencias/ciencias-biologia-celula-genetica-d12-001';
import cienciasBiologiaFisiologiaEcologiaD12001 from './ciencias/ciencias-biologia-fisiologia-ecologia-d12-001';
import cienciasBiologiaFisiologiaEcologiaD13002 from './ciencias/ciencias-biologia-fisiologia-ecologia-d13-002';
import cienciasBiologiaGeneticaReproduccionD13002 from './ciencias/ciencias-biologia-genetica-reproduccion-d13-002';
import cienciasFisicaElectricidadModernaD13002 from './ciencias/ciencias-fisica-electricidad-moderna-d13-002';
import cienciasFisicaEnergiaTermodinamicaD14003 from './ciencias/ciencias-fisica-energia-termodinamica-d14-003';
import cienciasFisicaMecanicaEnergiaD12001 from './ciencias/ciencias-fisica-mecanica-energia-d12-001';
import cienciasFisicaOndasElectricidadD12001 from './ciencias/ciencias-fisica-ondas-electricidad-d12-001';
import cienciasQuimicaEstequiometriaElectroquimicaD13002 from './ciencias/ciencias-quimica-estequiometria-electroquimica-d13-002';
import cienciasQuimicaMateriaReaccionesD12001 from './ciencias/ciencias-quimica-materia-reacciones-d12-001';
import cienciasQuimicaOrganicaEquilibrioD13002 from './ciencias/ciencias-quimica-organica-equilibrio-d13-002';
import cienciasQuimicaReaccionesSolucionesD14003 from './ciencias/ciencias-quimica-reacciones-soluciones-d14-003';
import historiaChileDictaduraTransicionD16002 from './historia/historia-chile-dictadura-transicion-d16-002';
import historiaChileSigloXixD16002 from './historia/historia-chile-siglo-xix-d16-002';
import historiaColoniaIndependenciaD15001 from './historia/historia-colonia-independencia-d15-001';
import historiaEconomiaMacroeconomiaTrabajoD15001 from './historia/historia-economia-macroeconomia-trabajo-d15-001';
import historiaEconomiaMercadosAgentesD15001 from './historia/historia-economia-mercados-agentes-d15-001';
import historiaEconomiaMercadosMacroeconomiaD16002 from './historia/historia-economia-mercados-macroeconomia-d16-002';
import historiaFormacionCiudadanaDatosDigitalD16002 from './historia/historia-formacion-ciudadana-datos-digital-d16-002';
import historiaFormacionCiudadanaDemocraciaDerechosD15001 from './historia/historia-formacion-ciudadana-democracia-derechos-d15-001';
import historiaFormacionCiudadanaInstitucionesDerechosD16002 from './historia/historia-formacion-ciudadana-instituciones-derechos-d16-002';
import historiaFormacionCiudadanaParticipacionMediosD15001 from './historia/historia-formacion-ciudadana-participacion-medios-d15-001';
import historiaMundoAmericaLatinaSigloXxD16002 from './historia/historia-mundo-america-latina-siglo-xx-d16-002';
import historiaSiglosXixXxD15001 from './historia/historia-siglos-xix-xx-d15-001';
import lectoraEvaluarArgumentosEvidencia003 from './lectora/lectora-evaluar-argumentos-evidencia-003';
import lectoraEvaluarArgumentosEvidencia004 from './lectora/lectora-evaluar-argumentos-evidencia-004';
import lectoraEvaluarArgumentosEvidencia005 from './lectora/lectora-evaluar-argumentos-evidencia-005';
import lectoraEvaluarArgumentosFuentes001 from './lectora/lectora-evaluar-argumentos-fuentes-001';
import lectoraEvaluarEvidenciaFuentes002 from './lectora/lectora-evaluar-evidencia-fuentes-002';
import lectoraInterpretarEstructuraLenguaje001 from './lectora/lectora-interpretar-estructura-lenguaje-001';
import lectoraInterpretarEstructuraPostura002 from './lectora/lectora-interpretar-estructura-postura-002';
import lectoraInterpretarEstructuraRecursos003 from './lectora/lectora-interpretar-estructura-recursos-003';
import lectoraInterpretarEstructuraRecursos004 from './lectora/lectora-interpretar-estructura-recursos-004';
import lectoraInterpretarEstructuraRecursos005 from './lectora/lectora-interpretar-estructura-recursos-005';
import lectoraInterpretarInferenciasProposito001 from './lectora/lectora-interpretar-inferencias-proposito-001';
import lectoraInterpretarInferenciasProposito002 from './lectora/lectora-interpretar-inferencias-proposito-002';
import lectoraInterpretarInferenciasSentido003 from './lectora/lectora-interpretar-inferencias-sentido-003';
import lectoraInterpretarInferenciasSentido004 from './lectora/lectora-interpretar-inferencias-sentido-004';
import lectoraInterpretarInferenciasSentido005 from './lectora/lectora-interpretar-inferencias-sentido-005';
import lectoraLocalizarDatosCondiciones002 from './lectora/lectora-localizar-datos-condiciones-002';
import lectoraLocalizarInformacionExplicita001 from './lectora/lectora-localizar-informacion-explicita-001';
import lectoraLocalizarInformacionFuncional003 from './lectora/lectora-localizar-informacion-funcional-003';
import lectoraLocalizarInformacionFuncional004 from './lectora/lectora-localizar-informacion-funcional-004';
import lectoraLocalizarInformacionFuncional005 from './lectora/lectora-localizar-informacion-funcional-005';
import lectoraLocalizarRelacionesReferencias001 from './lectora/lectora-localizar-relaciones-referencias-001';
import lectoraLocalizarRelacionesSecuencias002 from './lectora/lectora-localizar-relaciones-secuencias-002';
import lectoraLocalizarRelacionesSecuencias003 from './lectora/lectora-localizar-relaciones-secuencias-003';
import lectoraLocalizarRelacionesSecuencias004 from './lectora/lectora-localizar-relaciones-secuencias-004';
import lectoraLocalizarRelacionesSecuencias005 from './lectora/lectora-localizar-relaciones-secuencias-005';
import m1AlgebraEcuaciones001 from './m1/m1-algebra-ecuaciones-001';
import m1AlgebraExpresiones001 from './m1/m1-algebra-expresiones-001';
import m1AlgebraFuncionesCuadraticas001 from './m1/m1-algebra-funciones-cuadraticas-001';
import m1AlgebraFuncionesLinealesAfines001 from './m1/m1-algebra-funciones-lineales-afines-001';
import m1AlgebraSistemasModelacionD17003 from './m1/m1-algebra-sistemas-modelacion-d17-003';
import m1GeometriaAngulosTriangulos001 from './m1/m1-geometria-angulos-triangulos-001';
import m1GeometriaAreasVolumenes001 from './m1/m1-geometria-areas-volumenes-001';
import m1GeometriaCirculosCuerposD17003 from './m1/m1-geometria-circulos-cuerpos-d17-003';
import m1GeometriaPlanoTransformaciones001 from './m1/m1-geometria-plano-transformaciones-001';
import m1GeometriaSemejanzaPitagoras001 from './m1/m1-geometria-semejanza-pitagoras-001';
import m1NumerosEnterosRacionales001 from './m1/m1-numeros-enteros-racionales-001';
import m1NumerosOperacionesAplicacionesD17003 from './m1/m1-numeros-operaciones-aplicaciones-d17-003';
import m1NumerosPorcentajes from './m1/m1-numeros-porcentajes';
import m1NumerosPorcentajes001 from './m1/m1-numeros-porcentajes-001';
import m1NumerosPotenciasRaices001 from './m1/m1-numeros-potencias-raices-001';
import m1NumerosProporcionalidad001 from './m1/m1-numeros-proporcionalidad-001';
import m1ProbabilidadAzarConteo001 from './m1/m1-probabilidad-azar-conteo-001';
import m1ProbabilidadDatosProbabilidad001 from './m1/m1-probabilidad-datos-probabilidad-001';
import m1ProbabilidadEstadisticaDescriptiva001 from './m1/m1-probabilidad-estadistica-descriptiva-001';
import m1ProbabilidadMedidasPosicionD17003 from './m1/m1-probabilidad-medidas-posicion-d17-003';
import m1ProbabilidadReglasEventosD17003 from './m1/m1-probabilidad-reglas-eventos-d17-003';
import m2CalculoAlgebraicoSucesionesFinanciera001 from './m2/m2-calculo-algebraico-sucesiones-financiera-001';
import m2CalculoPolinomiosEcuaciones002 from './m2/m2-calculo-polinomios-ecuaciones-002';
import m2CalculoRealesFinanzasLogaritmosD18003 from './m2/m2-calculo-reales-finanzas-logaritmos-d18-003';
import m2CalculoSucesionesFinanzasModelos002 from './m2/m2-calculo-sucesiones-finanzas-modelos-002';
import m2EstadisticaCombinatoriaModelosD18003 from './m2/m2-estadistica-combinatoria-modelos-d18-003';
import m2EstadisticaDispersionCondicionalD18003 from './m2/m2-estadistica-dispersion-condicional-d18-003';
import m2EstadisticaProbabilidadAvanzada001 from './m2/m2-estadistica-probabilidad-avanzada-001';
import m2EstadisticaProbabilidadNormal002 from './m2/m2-estadistica-probabilidad-normal-002';
import m2FuncionesExponencialesLogaritmicasTrigonometricas002 from './m2/m2-funciones-exponenciales-logaritmicas-trigonometricas-002';
import m2FuncionesModelosAvanzados001 from './m2/m2-funciones-modelos-avanzados-001';
import m2FuncionesPotenciaExponencialLogaritmicaD18003 from './m2/m2-funciones-potencia-exponencial-logaritmica-d18-003';
import m2FuncionesTransformacionesComposicion001 from './m2/m2-funciones-transformaciones-composicion-001';
import m2GeometriaAnaliticaTrigonometria002 from './m2/m2-geometria-analitica-trigonometria-002';
import m2GeometriaHomoteciaVectoresCuerpos001 from './m2/m2-geometria-homotecia-vectores-cuerpos-001';
import m2GeometriaRectasCircunferenciaEsferaD18003 from './m2/m2-geometria-rectas-circunferencia-esfera-d18-003';
import m2GeometriaTrigonometriaCircunferencia001 from './m2/m2-geometria-trigonometria-circunferencia-001';

/** All blocks, in the order of every list of questions. Import it only by `import()`: it contains all texts. */
export const contentBankBlocks: readonly QuestionBlock[] = [
  cienciasBiologiaBiotecnologiaSaludD14003,
  cienciasBiologiaCelulaGeneticaD12001,
  cienciasBiologiaFisiologiaEcologiaD12001,
  cienciasBiologiaFisiologiaEcologiaD13002,
  cienciasBiologiaGeneticaReproduccionD13002,
  cienciasFisicaElectricidadModernaD13002,
  cienciasFisicaEnergiaTermodinamicaD14003,
  cienciasFisicaMecanicaEnergiaD12001,
  cienciasFisicaOndasElectricidadD12001,
  cienciasQuimicaEstequiometriaElectroquimicaD13002,
  cienciasQuimicaMateriaReaccionesD12001,
  cienciasQuimicaOrganicaEquilibrioD13002,
  cienciasQuimicaReaccionesSolucionesD14003,
  historiaChileDictaduraTransicionD16002,
  historiaChileSigloXixD16002,
  historiaColoniaIndependenciaD15001,
  historiaEconomiaMacroeconomiaTrabajoD15001,
  historiaEconomiaMercadosAgentesD15001,
  historiaEconomiaMercadosMacroeconomiaD16002,
  historiaFormacionCiudadanaDatosDigitalD16002,
  historiaFormacionCiudadanaDemocraciaDerechosD15001,
  historiaFormacionCiudadanaInstitucionesDerechosD16002,
  historiaFormacionCiudadanaParticipacionMediosD15001,
  historiaMundoAmericaLatinaSigloXxD16002,
  historiaSiglosXixXxD15001,
  lectoraEvaluarArgumentosEvidencia003,
  lectoraEvaluarArgumentosEvidencia004,
  lectoraEvaluarArgumentosEvidencia005,
  lectoraEvaluarArgumentosFuentes001,
  lectoraEvaluarEvidenciaFuentes002,
  lectoraInterpretarEstructuraLenguaje001,
  lectoraInterpretarEstructuraPostura002,
  lectoraInterpretarEstructuraRecursos003,
  lectoraInterpretarEstructuraRecursos004,
  lectoraInterpretarEstructuraRecursos005,
  lectoraInterpretarInferenciasProposito001,
  lectoraInterpretarInferenciasProposito002,
  lectoraInterpretarInferenciasSentido003,
  lectoraInterpretarInferenciasSentido004,
  lectoraInterpretarInferenciasSentido005,
  lectoraLocalizarDatosCondiciones002,
  lectoraLocalizarInformacionExplicita001,
  lectoraLocalizarInformacionFuncional003,
  lectoraLocalizarInformacionFuncional004,
  lectoraLocalizarInformacionFuncional005,
  lectoraLocalizarRelacionesReferencias001,
  lectoraLocalizarRelacionesSecuencias002,
  lectoraLocalizarRelacionesSecuencias003,
  lectoraLocalizarRelacionesSecuencias004,
  lectoraLocalizarRelacionesSecuencias005,
  m1AlgebraEcuaciones001,
  m1AlgebraExpresiones001,
  m1AlgebraFuncionesCuadraticas001,
  m1AlgebraFuncionesLinealesAfines001,
  m1AlgebraSistemasModelacionD17003,
  m1GeometriaAngulosTriangulos001,
  m1GeometriaAreasVolumenes001,
  m1GeometriaCirculosCuerposD17003,
  m1GeometriaPlanoTransformaciones001,
  m1GeometriaSemejanzaPitagoras001,
  m1NumerosEnterosRacionales001,
  m1NumerosOperacionesAplicacionesD17003,
  m1NumerosPorcentajes001,
  m1NumerosPotenciasRaices001,
  m1NumerosProporcionalidad001,
  m1ProbabilidadAzarConteo001,
  m1ProbabilidadDatosProbabilidad001,
  m1ProbabilidadEstadisticaDescriptiva001,
  m1ProbabilidadMedidasPosicionD17003,
  m1ProbabilidadReglasEventosD17003,
  m1NumerosPorcentajes,
  m2CalculoAlgebraicoSucesionesFinanciera001,
  m2CalculoPolinomiosEcuaciones002,
  m2CalculoRealesFinanzasLogaritmosD18003,
  m2CalculoSucesionesFinanzasModelos002,
  m2EstadisticaCombinatoriaModelosD18003,
  m2EstadisticaDispersionCondicionalD18003,
  m2EstadisticaProbabilidadAvanzada001,
  m2EstadisticaProbabilidadNormal002,
  m2FuncionesExponencialesLogaritmicasTrigonometricas002,
  m2FuncionesModelosAvanzados001,
  m2FuncionesPotenciaExponencialLogaritmicaD18003,
  m2FuncionesTransformacionesComposicion001,
  m2GeometriaAnaliticaTrigonometria002,
  m2GeometriaHomoteciaVectoresCuerpos001,
  m2GeometriaRectasCircunferenciaEsferaD18003,
  m2GeometriaTrigonometriaCircunferencia001,
];
