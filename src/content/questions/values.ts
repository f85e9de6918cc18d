type Latin =
  | 'a'
  | 'b'
  | 'c'
  | 'd'
  | 'e'
  | 'f'
  | 'g'
  | 'h'
  | 'i'
  | 'j'
  | 'k'
  | 'l'
  | 'm'
  | 'n'
  | 'o'
  | 'p'
  | 'q'
  | 'r'
  | 's'
  | 't'
  | 'u'
  | 'v'
  | 'w'
  | 'x'
  | 'y'
  | 'z';
/** One value for each letter of an expression. */
export type Letters = Readonly<Record<Latin | Uppercase<Latin> | 'α' | 'β' | 'θ' | 'μ' | 'σ', number>>;
/** A letter that is not given makes the result NaN. */
export type Expression = (letters: Partial<Letters>) => number;

/** What an alternative says, in each form in which it can be read; a plain statement has only its text. */
export interface Value {
  text: string;
  /** "12.500", "−3/5", "48π", "x = 6". */
  number?: number;
  /** Of a number: "cm²", "%", "$". */
  unit?: string;
  /** "(3, −2)", "x = 2 y x = 5", "3 ± √5", "Entre 4 y 9". */
  numbers?: readonly number[];
  /** Solutions of one unknown stand in any order, coordinates don't. */
  anyOrder?: boolean;
  /** "3x² − 5", and the right side of "f(x) = 3x² − 5" and "aₙ = 5n + 4". */
  expression?: Expression;
  /** Left side minus right side. */
  equation?: Expression;
  /** Whether letters satisfy "−1 < x ≤ 4", "x < 2 o x > 5", "[2, 5[". */
  region?: (letters: Partial<Letters>) => boolean;
  /** Where a region begins and ends. */
  bounds?: readonly number[];
}

/** Reads an alternative as the notation of the question bank means it. */
export function readValue(text: string): Value {
  const plain = text.trim().replace(/\.$/, '');
  return { text, ...(readRegion(plain) ?? readNumbers(plain) ?? readEquation(plain) ?? readExpression(plain)) };
}

type Reading = Omit<Value, 'text'>;

/** " y " between two values, not the letter y between operators. */
const AND = /(?<![-+−·×÷/=<>≤≥≠,(]) y (?![-+−·×÷/=<>≤≥≠] )/;

const RELATIONS: Record<string, (left: number, right: number) => boolean> = {
  '<': (left, right) => left < right,
  '>': (left, right) => left > right,
  '≤': (left, right) => left <= right,
  '≥': (left, right) => left >= right,
  '≠': (left, right) => left !== right,
};

function readRegion(text: string): Reading | undefined {
  const brackets = /^([[\]])(.+?)[,;] (.+)([[\]])$/.exec(text);
  if (brackets) {
    const [, open, from, to, close] = brackets as unknown as [string, string, string, string, string];
    return readRegion(`${from} ${open === '[' ? '≤' : '<'} x ${close === ']' ? '≤' : '<'} ${to}`);
  }
  for (const [word, joined] of [
    [/,? [ou] /, 'some'],
    [AND, 'every'],
  ] as const) {
    const parts = text.split(word).map((part) => (part === text ? undefined : readRegion(part)));
    if (parts.every((part) => part !== undefined))
      return {
        region: (letters) => parts[joined]((part) => part.region?.(letters)),
        bounds: parts.flatMap((part) => part.bounds ?? []),
      };
  }
  const pieces = text.split(/\s*([<>≤≥≠])\s*/);
  if (pieces.length < 3) return undefined;
  const sides = pieces.filter((_, at) => at % 2 === 0).map(parseExpression);
  const relations = pieces.filter((_, at) => at % 2 === 1);
  if (!sides.every((side) => side !== undefined)) return undefined;
  return {
    region: (letters) =>
      relations.every((relation, at) =>
        RELATIONS[relation]?.(sides[at]?.at(letters) ?? Number.NaN, sides[at + 1]?.at(letters) ?? Number.NaN),
      ),
    bounds: sides.filter((side) => side.letters.size === 0).map((side) => side.at({})),
  };
}

function readNumbers(text: string): Reading | undefined {
  if (text.includes('±')) {
    const both = ['+', '−'].map((sign) => readValue(text.replace('±', sign).replace(/^\+/, '')).number);
    return both.every((number) => number !== undefined) ? { numbers: both, anyOrder: true } : undefined;
  }
  const between = /^(?:Entre|De) (.+?) (?:y|a) (.+)$/.exec(text);
  const point = /^\p{Lu}?′?\((.+[,;] .+)\)$/u.exec(text);
  const parts = between?.slice(1) ?? (point?.[1] ?? text).split(point ? /[,;] / : new RegExp(`${AND.source}|[,;] `));
  if (parts.length < 2) return undefined;
  const values = parts.map(readValue);
  const numbers = values.map((value) => value.number);
  if (!numbers.every((number) => number !== undefined)) return undefined;
  const unknowns = new Set(parts.map((part) => /^(\p{L})[₁₂′]* = /u.exec(part)?.[1]));
  return { numbers, anyOrder: !between && !point && unknowns.size === 1, unit: values.at(-1)?.unit };
}

function readEquation(text: string): Reading | undefined {
  const [left, right, ...more] = text.split(/\s*=\s*/);
  if (!left || !right || more.length > 0) return undefined;
  const value = readExpression(right);
  const from = parseExpression(left);
  const to = parseExpression(right);
  const isNameOfFunction = /^\p{L}ₙ$|\(\p{L}\)$/u.test(left);
  if (isNameOfFunction || !from) return value;
  if (!to) return /^\p{L}$/u.test(left) ? value : undefined;
  const equation: Expression = (letters) => from.at(letters) - to.at(letters);
  const isSolved = /^\p{L}[₁₂′]*$/u.test(left) && !to.letters.has(left);
  return isSolved ? { ...value, equation } : { equation };
}

/** "30°", "25 %", "60 km/h", "20 °C", "15 años". */
const WITH_UNIT = /^(.*?\S)(°| %| °?\p{L}[\p{L}²³⁻¹/·()° ]*)$/u;

function readExpression(text: string): Reading | undefined {
  const amount = text.replace(/^(−?)\$/, '$1');
  const [, bare = amount, unit = text === amount ? '' : '$'] = WITH_UNIT.exec(amount) ?? [];
  const whole = unit === '°' ? undefined : parseExpression(amount);
  if (whole && whole.letters.size > 0) return { expression: whole.at };
  const parsed = whole ?? parseExpression(bare);
  if (!parsed || parsed.letters.size > 0) return undefined;
  const number = parsed.at({});
  return { number, unit: unit.trim(), expression: () => number };
}

interface Parsed {
  at: Expression;
  letters: ReadonlySet<string>;
}

const SUPERSCRIPTS = '⁰¹²³⁴⁵⁶⁷⁸⁹⁻⁺⁽⁾ᐟˣʸᵗⁿᵏ';
const ON_THE_LINE = '0123456789-+()/xytnk';
const SUBSCRIPTS = '₀₁₂₃₄₅₆₇₈₉';

const factorial = (n: number): number => (n <= 1 ? 1 : n * factorial(n - 1));

/** Writes everything that needs more than one character of context in a form that reads from left to right. */
function plainly(text: string) {
  return text
    .replace(/[−–]/g, '-')
    .replace(/[·×]/g, '*')
    .replace(/÷|(?<=\d) ?: ?(?=\d)/g, '/')
    .replace(/(?<![\d.,])(\d{1,3})((?: \d{3})+)(?![\d/])/g, (_, head, rest) => head + rest.replaceAll(' ', ''))
    .replace(/(\d+) (\d+\/\d+)/g, '($1+$2)')
    .replace(/C\((\d+), ?(\d+)\)/g, (_, n, k) => `(${Math.round(factorial(+n) / factorial(+k) / factorial(n - k))})`)
    .replace(/(?<![\p{L}\d)])([³⁴⁵⁶])√/gu, (_, index) => `root${SUPERSCRIPTS.indexOf(index)}`)
    .replaceAll('∛', 'root3')
    .replaceAll('√', 'root2')
    .replace(
      new RegExp(`[${SUPERSCRIPTS}]+`, 'g'),
      (run) => `^(${[...run].map((sign) => ON_THE_LINE[SUPERSCRIPTS.indexOf(sign)]).join('')})`,
    );
}

/** "0,1666…": the last digits that stand there twice go on for ever. */
function repeating(digits: string) {
  const block = /(\d+?)\1+$/.exec(digits)?.[1] ?? digits.slice(-1);
  return Number(`${digits.replace(',', '.')}${block.repeat(Math.ceil(20 / block.length))}`);
}

const FUNCTIONS: Record<string, (value: number) => number> = {
  sen: Math.sin,
  cos: Math.cos,
  tan: Math.tan,
  ln: Math.log,
  log: Math.log10,
};

/** Undefined when the text is no expression: words, several values, an unknown sign. */
function parseExpression(text: string): Parsed | undefined {
  const source = plainly(text);
  const letters = new Set<string>();
  let position = 0;

  const take = (pattern: RegExp) => {
    const found = new RegExp(pattern.source, 'uy');
    found.lastIndex = position;
    const match = found.exec(source);
    if (match) position = found.lastIndex;
    return match;
  };
  const must = (value: Expression | undefined): Expression => {
    if (!value) throw new SyntaxError(source);
    return value;
  };

  function sum(): Expression {
    let total = must(product());
    for (let sign = take(/ ?([-+]) ?/); sign; sign = take(/ ?([-+]) ?/)) {
      const before = total;
      const next = must(product());
      total = sign[1] === '+' ? (at) => before(at) + next(at) : (at) => before(at) - next(at);
    }
    return total;
  }

  function product(): Expression | undefined {
    if (take(/-/)) {
      const opposite = must(product());
      return (at) => -opposite(at);
    }
    let total = factors();
    if (!total) return undefined;
    for (let sign = take(/ ?([*/]) ?/); sign; sign = take(/ ?([*/]) ?/)) {
      const before: Expression = total;
      const next = must(take(/-/) ? negative(must(factors())) : factors());
      total = sign[1] === '*' ? (at) => before(at) * next(at) : (at) => before(at) / next(at);
    }
    return total;
  }

  const negative =
    (value: Expression): Expression =>
    (at) =>
      -value(at);

  /** "2xy", "5√3", "(x + 1)(x − 2)": what touches is multiplied, before any "/". */
  function factors(): Expression | undefined {
    let total = power();
    if (!total) return undefined;
    for (let next = take(/ (?=sen|cos|tan|log|ln)/) ? power() : power(); next; next = power()) {
      const before: Expression = total;
      const factor: Expression = next;
      total = (at) => before(at) * factor(at);
    }
    return total;
  }

  function power(): Expression | undefined {
    const base = primary();
    if (!base) return undefined;
    const value: Expression = take(/!/)
      ? (at) => factorial(base(at))
      : take(/°/)
        ? (at) => (base(at) * Math.PI) / 180
        : base;
    if (!take(/\^/)) return value;
    const exponent = take(/-/) ? negative(must(power())) : must(power());
    return (at) => value(at) ** exponent(at);
  }

  function primary(): Expression | undefined {
    const number = take(/(\d{1,3}(?:\.\d{3})+(?:,\d+)?|\d+(?:,\d+)?)(…?)/);
    if (number) {
      const digits = (number[1] ?? '').replaceAll('.', '');
      const value = number[2] ? repeating(digits) : Number(digits.replace(',', '.'));
      return () => value;
    }
    if (take(/\(/)) return closed(/\)/);
    if (take(/\[/)) return closed(/\]/);
    if (source[position] === '|' && !bars) {
      position++;
      bars = true;
      const inside = closed(/\|/);
      bars = false;
      return (at) => Math.abs(inside(at));
    }
    if (take(/π/)) return () => Math.PI;
    if (take(/∞/)) return () => Number.POSITIVE_INFINITY;
    const root = take(/root(\d)/);
    if (root) {
      const index = Number(root[1]);
      const radicand = must(power());
      return (at) => (index === 3 ? Math.cbrt(radicand(at)) : radicand(at) ** (1 / index));
    }
    const named = take(new RegExp(`(sen|cos|tan|log|ln)([${SUBSCRIPTS}]*)(?:\\^\\((\\d)\\))? ?`));
    if (named) return called(named[1] ?? '', named[2] ?? '', Number(named[3] ?? 1));
    // Two capitals are a name (a segment, a quadrant), four letters a word.
    if (/^(\p{Lu}{2}|\p{L}{4})/u.test(source.slice(position))) return undefined;
    const letter = take(new RegExp(`(\\p{L})[${SUBSCRIPTS}′]*`));
    if (!letter) return undefined;
    if (letter[0] === 'e') return () => Math.E;
    letters.add(letter[0]);
    return (at) => at[letter[0] as keyof Letters] ?? Number.NaN;
  }

  let bars = false;

  function closed(sign: RegExp) {
    const inside = sum();
    if (!take(sign)) throw new SyntaxError(source);
    return inside;
  }

  function called(name: string, base: string, exponent: number): Expression {
    const argument = must(power());
    const divisor = base ? Math.log10(Number([...base].map((sign) => SUBSCRIPTS.indexOf(sign)).join(''))) : 1;
    return (at) => ((FUNCTIONS[name]?.(argument(at)) ?? Number.NaN) / divisor) ** exponent;
  }

  try {
    const at = sum();
    return position === source.length ? { at, letters } : undefined;
  } catch (error) {
    if (error instanceof SyntaxError) return undefined;
    throw error;
  }
}
