/*
 * Turns the vertices of a mesh at rest into coloured pixels. The vertex stage bends, thickens and
 * projects them with the numbers from MeshList, and passes on points that are measured from the
 * eye but along the axes of the world. The fragment stage gathers colour, metal, gloss and glow in
 * one Skin, lets the texture and then Paint change it, and lights what is not discarded. Neither
 * text declares its uniform blocks or sets switches such as TEXTURE and TAPS, so these must be put
 * in front before compiling. The result is already multiplied by its opacity, which blending has
 * to take into account.
 */
#include "engine/drawing/meshes/MeshShader.h"

// Row blends one row of the matrices of up to four bones, so the weights of a vertex must add up
// to 1; with less, it would slide towards the eye. gl_InstanceID shifts the bone number for
// copies: bone 0 in copy 4 reads bones[12] to bones[14]. The cross products keep normals upright
// on a stretched skin: with x doubled, (1, 1, 0) becomes (1, 2, 0) before it is normalized. The
// puff is added after that, so thickness does not grow with scale. For free tiles, vRest takes on
// the scale, and a stretched mesh gets more tiles, not wider ones.
const char meshVertexShader[] = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 coordinates;
layout(location = 3) in vec4 paint;
layout(location = 4) in vec4 surface;
layout(location = 5) in vec4 bone;
layout(location = 6) in vec4 weight;
out vec3 vPoint, vRest, vRestNormal, vInLight;
out vec2 vPlace;
centroid out vec3 vNormal;  // at an edge, these must not be taken beyond it: that would leave dark specks there
centroid out vec4 vPaint, vSurface;
invariant gl_Position;  // labels lie exactly on the skin

vec4 Row(int row) {
  ivec4 first = (ivec4(bone) + gl_InstanceID) * 3 + row;
  return bones[first.x] * weight.x + bones[first.y] * weight.y + bones[first.z] * weight.z + bones[first.w] * weight.w;
}

void main() {
  vec4 x = Row(0), y = Row(1), z = Row(2), rest = vec4(position, 1);
  vec3 cross0 = cross(y.xyz, z.xyz), cross1 = cross(z.xyz, x.xyz), cross2 = cross(x.xyz, y.xyz);
  // Right for any stretch; a mirrored mesh turns its normals outwards again.
  vNormal = normalize(vec3(dot(cross0, normal), dot(cross1, normal), dot(cross2, normal)) * sign(dot(x.xyz, cross0)));
  vPoint = vec3(dot(x, rest), dot(y, rest), dot(z, rest)) + vNormal * puff.x;
  gl_Position = toClip * vec4(vPoint, 1);

  vPlace = coordinates * tiling.xy + tiling.zw;
  vRest = position;
#if TEXTURE == 2
  vRest *= vec3(length(vec3(x.x, y.x, z.x)), length(vec3(x.y, y.y, z.y)), length(vec3(x.z, y.z, z.z)));
  vRestNormal = normal;
#endif
  vPaint = paint;
  vSurface = surface;
  // A step outwards keeps a surface out of its own shadow.
  vInLight = (toShadow * vec4(vPoint + vNormal * shadow.z, 1)).xyz * .5 + .5;
}
)";

// With fit.y at 1, Texel blanks what lies outside 0 to 1: at 1.2, beyond is .7 and step gives 0.
// On a skin the texture covers the colour and the opacity stays; on a label the texture's opacity
// counts, so .25 leaves a quarter of color.a. Lit can take at most 8 taps, the length of disc. A
// tap that is dark with both shadow.x and shadow.w adds 0 and then 1, so casters far above count
// as light; shadow.w = 0 turns shadows off. In Creased, 1e-20 prevents a division by zero where
// the coordinates do not change.
const char meshFragmentShader[] = R"(
in vec3 vPoint, vRest, vRestNormal, vInLight;
in vec2 vPlace;
centroid in vec3 vNormal;
centroid in vec4 vPaint, vSurface;  // surface: openness to light, gloss, metal, glow
uniform sampler2D picture, crease, secondCrease;
uniform sampler2DShadow shadowMap;
out vec4 result;

struct Skin {
  vec4 color;
  vec2 place;
  vec3 point;
  float metal, gloss;
  vec3 glow;
};

vec3 Linear(vec3 color) { return pow(color, vec3(2.2)); }

#if TEXTURE > 0
vec4 Texel() {
#if TEXTURE == 2
  vec3 side = abs(vRestNormal);
  vec2 place = (side.y > .6 ? vRest.xz : side.x > .6 ? vRest.zy : vRest.xy) / fit.x * tiling.xy + tiling.zw;
#else
  vec2 place = vPlace;
#endif
  vec4 texel = texture(picture, place);
  vec2 beyond = abs(place - .5);
  return texel * max(step(max(beyond.x, beyond.y), .5), 1. - fit.y);
}
#endif

#if CREASES
/// Bends the normal as the maps say, in the directions in which their coordinates run.
vec3 Creased(vec3 normal) {
  vec2 bend = (texture(crease, vPlace).xy * 2. - 1.) * finish.z + (texture(secondCrease, vPlace).xy * 2. - 1.) * finish.w;
  vec3 pointX = dFdx(vPoint), pointY = dFdy(vPoint);
  vec2 placeX = dFdx(vPlace), placeY = dFdy(vPlace);
  vec3 acrossX = cross(pointX, normal), acrossY = cross(normal, pointY);
  vec3 u = acrossY * placeX.x + acrossX * placeY.x, v = acrossY * placeX.y + acrossX * placeY.y;
  float size = inversesqrt(max(max(dot(u, u), dot(v, v)), 1e-20));
  return normalize(u * size * bend.x + v * size * bend.y + normal);
}
#endif

#if FLECKS
/// Flecks as in felted wool, fixed to the mesh; they fade before they could flicker.
float Fleck(vec3 point) {
  vec3 cell = floor(point);
  vec3 chance = fract(sin(cell * mat3(127.1, 311.7, 74.7, 269.5, 183.3, 246.1, 113.5, 271.9, 124.6)) * 437.585);
  float size = .12 + .22 * chance.x * chance.x, away = length(fract(point) - .25 - .5 * chance);
  float edge = fwidth(away) + .02, near = smoothstep(.9, .3, length(fwidth(point)));
  return smoothstep(size + edge, size - edge, away) * near * step(.35, chance.y) * (chance.z > .5 ? 1. : -1.);
}
#endif

#if TAPS > 0
const vec2 disc[8] = vec2[](vec2(-.33, .14), vec2(.42, -.45), vec2(.24, .72), vec2(-.62, -.60),
                            vec2(.93, .22), vec2(-.92, .31), vec2(-.05, -.97), vec2(-.35, .90));
float Lit() {
#if TAPS > 4  // turned by chance from pixel to pixel: grain in place of steps
  float angle = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(.0671, .00584)))) * 6.283;
  mat2 spread = mat2(cos(angle), sin(angle), -sin(angle), cos(angle)) * shadow.y;
#else
  float spread = shadow.y;
#endif
  float sum = 0.;
  for (int i = 0; i < TAPS; i++)
    sum += texture(shadowMap, vec3(vInLight.xy + spread * disc[i], vInLight.z - shadow.x));
  if (sum < float(TAPS))  // takes back the shadows of what is too far above
    for (int i = 0; i < TAPS; i++)
      sum += 1. - texture(shadowMap, vec3(vInLight.xy + spread * disc[i], vInLight.z - shadow.w));
  return mix(1., sum / float(TAPS), sign(shadow.w) * fit.z);
}
#else
float Lit() { return 1.; }
#endif

/// The room as a shiny thing sees it: floor, wall, one large soft window.
vec3 Studio(vec3 direction, float rough) {
  vec3 around = mix(ground.rgb * .8, sky.rgb, smoothstep(-.4 - rough, .4 + rough, direction.y));
  return around + 1.7 * smoothstep(.80 - .5 * rough, .98, dot(direction, towardsLight.xyz)) * (1. - rough);
}

#if PAINT
void Paint(inout Skin skin);
#endif

void main() {
  float label = emission.w;
  Skin skin = Skin(vec4(mix(vPaint.rgb * color.rgb, vPaint.rgb, vPaint.a), color.a), vPlace, vRest,
                   mix(finish.x, vSurface.z, vPaint.a), mix(finish.y, vSurface.y, vPaint.a), Linear(emission.rgb));
  float open = vSurface.x;
#if TEXTURE > 0
  vec4 texel = Texel();
  texel.rgb /= max(texel.a, .004);  // it comes multiplied by its opacity
  skin.color.rgb = mix(skin.color.rgb * mix(vec3(1), texel.rgb, texel.a), color.rgb * texel.rgb, label);
  skin.color.a *= mix(1., texel.a, label);
  open = mix(open, 1., label * .6);
#endif
#if PAINT
  Paint(skin);
#endif
  if (skin.color.a < .004) discard;

#if LIT
  vec3 normal = normalize(vNormal);
  if (!gl_FrontFacing) normal = -normal;
#if CREASES
  normal = Creased(normal);
#endif
  vec3 eye = forward.w > .5 ? -forward.xyz : normalize(-vPoint), base = Linear(skin.color.rgb), sun = towardsLight.xyz;
#if FLECKS
  base *= 1. - Fleck(vRest * 15.) * .14 * smoothstep(.7, .3, skin.gloss) * (1. - label);
#endif

  // A soft key light that reaches round the edge and dies away warm, as in skin. Creases go rosy, not grey.
  float facing = dot(normal, sun), lit = Lit();
  float unshaded = mix(1., lit, smoothstep(-.1, .25, facing)) * .82 + .18 * lit;
  vec3 reached = max((facing + .4) / 1.4, 0.) * mix(vec3(.34, .20, .21), vec3(1), unshaded);  // shadows stay rosy
  vec3 warm = mix(vec3(1.22, .80, .72), vec3(1), smoothstep(-.25, .45, facing));
  vec3 shade = mix(vec3(.50, .30, .30), vec3(1), open);
  vec3 ambient = mix(ground.rgb * .72, sky.rgb, smoothstep(-1., 1., normal.y)) * .66 * shade;
  vec3 light = base * (1. - skin.metal) * (ambient + key.rgb * warm * reached * mix(.65, 1., open));

  // Highlight, reflection, a rim as on felt, glow.
  float edge = 1. - max(dot(normal, eye), 0.), tight = exp2(skin.gloss * 8. + 1.);
  vec3 mirror = mix(vec3(.04), base, skin.metal);
  light += key.rgb * lit * mirror * pow(max(dot(normal, normalize(eye + sun)), 0.), tight) * (tight + 8.) / 14. *
           max(facing, 0.);
  light += Studio(reflect(-eye, normal), 1. - skin.gloss) * mix(mirror, max(vec3(skin.gloss * .8), mirror), pow(edge, 4.)) *
           mix(.8, 1.2, skin.metal) * open;
  light += sky.rgb * pow(edge, 2.6) * (.30 + .70 * max(normal.y, 0.)) * .40 * (.35 + base) * open;
  light += skin.glow + base * vSurface.w * 1.4;

  // Half by channel and half by brightness: strong colours neither burn out nor turn grey.
  light = mix(light / (1. + .50 * light), light / (1. + .50 * dot(light, vec3(.25, .6, .15))), .55) * 1.24;
  skin.color.rgb = pow(clamp(light, 0., 1.), vec3(1. / 2.2));
#else
  skin.color.rgb += emission.rgb;
#endif
  result = vec4(skin.color.rgb * skin.color.a, skin.color.a);
}
)";
