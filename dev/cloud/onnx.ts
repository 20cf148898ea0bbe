import proto, { type onnx } from 'onnx-proto';

const { ModelProto, TensorProto, AttributeProto } = proto.onnx;
const { FLOAT, INT64, INT32 } = TensorProto.DataType;

const TYPES = { float: FLOAT, int64: INT64, int32: INT32 };
type Type = keyof typeof TYPES;

/** Builds a small ONNX model, one step after the other; each step answers with its result's name. */
export class Model {
  private readonly nodes: onnx.INodeProto[] = [];
  private readonly constants: onnx.ITensorProto[] = [];
  private readonly inputs: onnx.IValueInfoProto[] = [];

  input(name: string, type: Type, dims: (number | string)[]): string {
    this.inputs.push(valueInfo(name, type, dims));
    return name;
  }

  /** A list of numbers, or a single one. */
  constant(type: 'float' | 'int64', values: number | number[]): string {
    const name = `constant${this.constants.length}`;
    const list = [values].flat();
    this.constants.push({
      name,
      dims: Array.isArray(values) ? [values.length] : [],
      dataType: TYPES[type],
      ...(type === 'float' ? { floatData: list } : { int64Data: list }),
    });
    return name;
  }

  step(opType: string, input: string[], attributes: Record<string, number> = {}): string {
    const output = `${opType}${this.nodes.length}`;
    const attribute = Object.entries(attributes).map(([name, i]) => ({
      ...{ name, i },
      type: AttributeProto.AttributeType.INT,
    }));
    this.nodes.push({ opType, input, output: [output], attribute });
    return output;
  }

  toFloat = (value: string) => this.step('Cast', [value], { to: FLOAT });

  /** The model's file, whose only output is `result`. */
  encode(result: string, dims: (number | string)[], metadata: Record<string, unknown>): Uint8Array {
    const model = {
      irVersion: 8,
      opsetImport: [{ domain: '', version: 17 }],
      metadataProps: Object.entries(metadata).map(([key, value]) => ({ key, value: `${value}` })),
      graph: {
        name: 'tiny',
        node: this.nodes,
        initializer: this.constants,
        input: this.inputs,
        output: [valueInfo(result, 'float', dims)],
      },
    };
    return ModelProto.encode(ModelProto.create(model)).finish();
  }
}

function valueInfo(name: string, type: Type, dims: (number | string)[]): onnx.IValueInfoProto {
  const dim = dims.map((size) =>
    typeof size === 'number' ? { dimValue: size } : { dimParam: size },
  );
  return { name, type: { tensorType: { elemType: TYPES[type], shape: { dim } } } };
}
