type SignsOf<Text extends string> = Text extends `${infer Sign}${infer Rest}` ? Sign | SignsOf<Rest> : never;
type Letter = SignsOf<'abcdefghijklmnopqrstuvwxyz'> | SignsOf<'ABCDEFGHIJKLMNOPQRSTUVWXYZ'> | SignsOf<'αβθμσ'>;

/** The value of each letter in an expression. */
export type Letters = Readonly<Record<Letter, number>>;
/** The result is NaN if a letter has no value. */
export type Expression = (letters: Partial<Letters>) => number;

const SUPERSCRIPTS = '⁰¹²³⁴⁵⁶⁷⁸⁹⁻⁺⁽⁾ˣʸᵗⁿᵏ';
const ON_THE_LINE = '0123456789-+()xytnk';
const SUBSCRIPTS = '₀₁₂₃₄₅₆₇₈₉';

const factorial = (n: number): number => (n <= 1 ? 1 : n * factorial(n - 1));

/** Rewrites notations such as "2 1/3", "x⁻²" or "∛8" so that the parser can read them from left to right. */
function normalized(text: string) {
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

/** A number such as "0,1666…": the digits that are repeated at its end go on for ever. */
function repeatingDecimal(digits: string) {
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

/** Undefined if the text is no expression, for example words, several values or an unknown sign. */
export function parseExpression(text: string): { at: Expression; letters: ReadonlySet<string> } | undefined {
  const source = normalized(text);
  const letters = new Set<string>();
  let position = 0;

  const take = (pattern: RegExp) => {
    const found = new RegExp(pattern.source, 'uy');
    found.lastIndex = position;
    const match = found.exec(source);
    if (match) position = found.lastIndex;
    return match;
  };
  const required = (value: Expression | undefined): Expression => {
    if (!value) throw new SyntaxError(source);
    return value;
  };

  function sum(): Expression {
    let total = required(product());
    for (let sign = take(/ ?([-+]) ?/); sign; sign = take(/ ?([-+]) ?/)) {
      const before = total;
      const next = required(product());
      total = sign[1] === '+' ? (at) => before(at) + next(at) : (at) => before(at) - next(at);
    }
    return total;
  }

  function product(): Expression | undefined {
    if (take(/-/)) {
      const opposite = required(product());
      return (at) => -opposite(at);
    }
    let total = factors();
    if (!total) return undefined;
    for (let sign = take(/ ?([*/]) ?/); sign; sign = take(/ ?([*/]) ?/)) {
      const before: Expression = total;
      const next = required(take(/-/) ? negative(required(factors())) : factors());
      total = sign[1] === '*' ? (at) => before(at) * next(at) : (at) => before(at) / next(at);
    }
    return total;
  }

  const negative =
    (value: Expression): Expression =>
    (at) =>
      -value(at);

  /** "2xy", "5√3", "(x + 1)(x − 2)": factors without a sign between them are multiplied, before any "/". */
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
    const exponent = take(/-/) ? negative(required(power())) : required(power());
    return (at) => value(at) ** exponent(at);
  }

  function primary(): Expression | undefined {
    const number = take(/(\d{1,3}(?:\.\d{3})+(?:,\d+)?|\d+(?:,\d+)?)(…?)/);
    if (number) {
      const digits = (number[1] ?? '').replaceAll('.', '');
      const value = number[2] ? repeatingDecimal(digits) : Number(digits.replace(',', '.'));
      return () => value;
    }
    if (take(/\(/)) return enclosed(/\)/);
    if (take(/\[/)) return enclosed(/\]/);
    if (source[position] === '|' && !bars) {
      position++;
      bars = true;
      const inside = enclosed(/\|/);
      bars = false;
      return (at) => Math.abs(inside(at));
    }
    if (take(/π/)) return () => Math.PI;
    if (take(/∞/)) return () => Number.POSITIVE_INFINITY;
    const root = take(/root(\d)/);
    if (root) {
      const index = Number(root[1]);
      const radicand = required(power());
      return (at) => (index === 3 ? Math.cbrt(radicand(at)) : radicand(at) ** (1 / index));
    }
    const named = take(new RegExp(`(sen|cos|tan|log|ln)([${SUBSCRIPTS}]*)(?:\\^\\((\\d)\\))? ?`));
    if (named) return functionCall(named[1] ?? '', named[2] ?? '', Number(named[3] ?? 1));
    // Two capitals are the name of a segment or a quadrant, and four letters are a word: no expression.
    if (/^(\p{Lu}{2}|\p{L}{4})/u.test(source.slice(position))) return undefined;
    const letter = take(new RegExp(`(\\p{L})[${SUBSCRIPTS}′]*`));
    if (!letter) return undefined;
    if (letter[0] === 'e') return () => Math.E;
    letters.add(letter[0]);
    return (at) => at[letter[0] as keyof Letters] ?? Number.NaN;
  }

  let bars = false;

  function enclosed(sign: RegExp) {
    const inside = sum();
    if (!take(sign)) throw new SyntaxError(source);
    return inside;
  }

  function functionCall(name: string, base: string, exponent: number): Expression {
    const argument = required(power());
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
