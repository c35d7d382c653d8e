// Dims whatever lies, as the camera sees it, over ground that the player cannot see. Pale wisps drift over it.
uniform sampler2D _FOVTex;
uniform vec4 _Bound;   // the mask's corner, and 1 / its size
uniform vec4 _Center;  // the player, and how far they see
uniform vec4 _Drift;   // how far the wisps have come
uniform vec4 _Mist;    // their colour

const float kWaist = 0.7;

// Wave is sin within a thousandth, and takes a third of its time where the processor draws.
vec2 Wave(vec2 x) {
  vec2 turn = x * 0.15915494;
  turn = 2.0 * (turn - floor(turn + 0.5));
  vec2 wave = 4.0 * turn * (1.0 - abs(turn));
  return wave * (0.775 + 0.225 * abs(wave));
}

float Wisps(vec2 at) {
  vec2 bent = at + Wave(at.yx * vec2(0.31, 0.27) + vec2(_Drift.x, -_Drift.x)) * 1.7;
  vec2 waves = Wave(vec2(bent.x * 0.43 + bent.y * 0.22 - _Drift.x, bent.y * 0.51 - bent.x * 0.17));
  float bank = waves.x * waves.y;
  return smoothstep(0.0, 0.9, bank);
}

vec4 Shade() {
  vec2 ground = mix(eye.xz, place.xz, (eye.y - kWaist) / (eye.y - place.y));
  float seen = smoothstep(0.1, 0.6, texture(_FOVTex, (ground - _Bound.xy) * _Bound.zw).r);
  seen *= 1.0 - smoothstep(0.0, 1.0, (distance(ground, _Center.xz) - _Center.w + 3.5) / 3.0);
  float wisps = Wisps(ground);
  return vec4(mix(colour.rgb, _Mist.rgb, 0.45 * wisps), (colour.a + 0.1 * wisps) * (1.0 - seen));
}
