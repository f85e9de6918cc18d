export type MathNode =
  | { kind: 'text'; value: string }
  | { kind: 'fraction'; numerator: MathNode[]; denominator: MathNode[] }
  | { kind: 'sqrt' | 'sup' | 'sub'; value: MathNode[] };

/** Never fails: unknown commands are written out as text. */
export const parseLatex = (latex: string) => new LatexParser(normalizeLatex(latex)).parse();

const normalizeLatex = (latex: string) =>
  latex
    .replace(/\\(?:left|right|displaystyle|textstyle)(?![A-Za-z])/g, '')
    .replace(/\\[,;]/g, ' ')
    .replaceAll('~', ' ');

class LatexParser {
  private index = 0;

  constructor(private readonly source: string) {}

  parse(isGroup = false): MathNode[] {
    const nodes: MathNode[] = [];
    let text = '';
    const add = (...next: MathNode[]) => {
      if (text) nodes.push({ kind: 'text', value: text });
      text = '';
      nodes.push(...next);
    };
    while (this.index < this.source.length) {
      const token = this.read(/[^{}^_\\]+|./sy);
      if (token === '}' && isGroup) break;
      if (token === '{') add(...this.parse(true));
      else if (token === '^') add({ kind: 'sup', value: this.readArgument() });
      else if (token === '_') add({ kind: 'sub', value: this.readArgument() });
      else if (token === '\\') {
        add();
        const command = this.read(/[A-Za-z]+|.?/suy);
        if (command === 'frac')
          add({ kind: 'fraction', numerator: this.readArgument(), denominator: this.readArgument() });
        else if (command === 'sqrt') {
          this.read(/\[[^\]]*\]?/y); // Every root is drawn as a square root.
          add({ kind: 'sqrt', value: this.readArgument() });
        } else text = LATEX_SYMBOLS.get(command) ?? command;
      } else text += token;
    }
    add();
    return nodes;
  }

  /** A group in braces or a single character. */
  private readArgument(): MathNode[] {
    this.read(/\s*/y);
    const character = this.read(/.?/suy);
    if (character === '{') return this.parse(true);
    return character ? [{ kind: 'text', value: character }] : [];
  }

  /** What the sticky pattern finds at the reading position. */
  private read(pattern: RegExp) {
    pattern.lastIndex = this.index;
    const found = pattern.exec(this.source)?.[0] ?? '';
    this.index += found.length;
    return found;
  }
}

const ENVIRONMENT = '\\{(?:cases|matrix|aligned)\\}';
const SYSTEM = new RegExp(`\\\\begin${ENVIRONMENT}(.*?)\\\\end${ENVIRONMENT}`, 's');

/** The rows of a system of equations, when the text holds one. */
export function systemLines(latex: string) {
  const body = SYSTEM.exec(latex)?.[1];
  if (!body) return undefined;
  return body
    .split('\\\\')
    .map((row) => row.replaceAll('&', ' ').trim())
    .filter(Boolean);
}

/** The formula on one line, as it stands inside a sentence. */
export const toPlainText = (nodes: readonly MathNode[]): string => nodes.map(plainTextOf).join('');

function plainTextOf(node: MathNode) {
  switch (node.kind) {
    case 'text':
      return node.value;
    case 'fraction':
      return `(${toPlainText(node.numerator)})/(${toPlainText(node.denominator)})`;
    case 'sqrt':
      return `√(${toPlainText(node.value)})`;
    default: {
      const raised = node.kind === 'sup' ? SUPERSCRIPT_CHARACTERS : SUBSCRIPT_CHARACTERS;
      return Array.from(toPlainText(node.value), (character) => raised.get(character) ?? character).join('');
    }
  }
}

const LATEX_SYMBOLS = new Map(
  Object.entries({
    alpha: 'α',
    beta: 'β',
    gamma: 'γ',
    delta: 'δ',
    theta: 'θ',
    lambda: 'λ',
    mu: 'μ',
    pi: 'π',
    sigma: 'σ',
    phi: 'φ',
    omega: 'ω',
    pm: '±',
    mp: '∓',
    times: '×',
    cdot: '·',
    div: '÷',
    leq: '≤',
    geq: '≥',
    neq: '≠',
    approx: '≈',
    infty: '∞',
    in: '∈',
    notin: '∉',
    to: '→',
    rightarrow: '→',
    leftarrow: '←',
    degree: '°',
    newline: '\n',
  }),
);

const pairs = (from: string, to: string) => new Map(Array.from(from, (character, at) => [character, to.charAt(at)]));
const SUPERSCRIPT_CHARACTERS = pairs('0123456789+-=()ni', '⁰¹²³⁴⁵⁶⁷⁸⁹⁺⁻⁼⁽⁾ⁿⁱ');
const SUBSCRIPT_CHARACTERS = pairs('0123456789+-=()aehijklmnoprstuvx', '₀₁₂₃₄₅₆₇₈₉₊₋₌₍₎ₐₑₕᵢⱼₖₗₘₙₒₚᵣₛₜᵤᵥₓ');
