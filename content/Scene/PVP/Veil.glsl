// Dims whatever lies, as the camera sees it, over ground that the player cannot see. Pale wisps drift over it.
uniform sampler2D _FOVTex;
uniform vec4 _Bound;   // the mask's corner, and its size in cells
uniform vec4 _Center;  // the player, and how far they see
uniform vec4 _Step;    // the size of a cell
uniform vec4 _Drift;   // how far the wisps have come

const float kWaist = 0.7;

float Wisps(vec2 at) {
  vec2 bent = at + vec2(sin(at.y * 0.31 + _Drift.x), sin(at.x * 0.27 - _Drift.x)) * 1.7;
  float bank = sin(bent.x * 0.43 + bent.y * 0.22 - _Drift.x) * sin(bent.y * 0.51 - bent.x * 0.17);
  return smoothstep(0.0, 0.9, bank);
}

vec4 Shade() {
  vec2 ground = mix(eye.xz, place.xz, (eye.y - kWaist) / (eye.y - place.y));
  float seen = smoothstep(0.1, 0.6, texture(_FOVTex, (ground - _Bound.xy) / (_Bound.zw * _Step.xy)).r);
  seen *= 1.0 - smoothstep(_Center.w - 3.5, _Center.w - 0.5, distance(ground, _Center.xz));
  float wisps = Wisps(ground);
  vec3 mist = ToSrgb(min(skyLight.rgb, 1.0));
  return vec4(mix(colour.rgb, mist, 0.45 * wisps), (colour.a + 0.1 * wisps) * (1.0 - seen));
}
