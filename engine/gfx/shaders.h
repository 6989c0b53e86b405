// The renderer's programs, in the common part of OpenGL 3.3 and ES 3.
#pragma once

#include <string_view>

namespace engine::shaders {

// Places a vertex of a mesh's copy; shared by everything that draws meshes.
inline constexpr std::string_view PlaceVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 uv;
layout(location = 4) in vec4 boneData;  // bone, second bone, its weight
layout(location = 5) in vec4 row0;
layout(location = 6) in vec4 row1;
layout(location = 7) in vec4 row2;
layout(location = 8) in vec4 tint;
layout(location = 9) in vec4 uvRect;
layout(location = 10) in vec4 glow;     // and the first bone
uniform sampler2D bones;

void AddBone(float index, float weight, inout vec4 r0, inout vec4 r1, inout vec4 r2) {
  int texel = int(index + 0.5) * 3;
  ivec2 at = ivec2(texel % 768, texel / 768);
  r0 += texelFetch(bones, at, 0) * weight;
  r1 += texelFetch(bones, at + ivec2(1, 0), 0) * weight;
  r2 += texelFetch(bones, at + ivec2(2, 0), 0) * weight;
}

void Place(out vec3 worldPosition, out vec3 worldNormal) {
  vec4 r0 = row0, r1 = row1, r2 = row2;
  if (glow.w >= 0.0) {
    r0 = r1 = r2 = vec4(0.0);
    AddBone(glow.w + boneData.x * 255.0, 1.0 - boneData.z, r0, r1, r2);
    AddBone(glow.w + boneData.y * 255.0, boneData.z, r0, r1, r2);
  }
  vec4 p = vec4(position, 1.0);
  worldPosition = vec3(dot(r0, p), dot(r1, p), dot(r2, p));
  // Cofactors keep normals upright under unequal scales.
  vec3 a = r0.xyz, b = r1.xyz, c = r2.xyz;
  vec3 n = vec3(dot(cross(b, c), normal.xyz), dot(cross(c, a), normal.xyz), dot(cross(a, b), normal.xyz));
  worldNormal = n * sign(dot(a, cross(b, c)));
}
)";

// Needs PlaceVertex in front of it, for Place and the inputs. An outline is pushed outwards along
// the normal, which has to be normalized because Place leaves it with any length. Its depth then
// comes from the spot moved by nearer, while its place on the screen stays: if there has z 3 and w
// 6 and the vertex has w 4, z becomes 2, and 2 / 4 is the same depth as 3 / 6.
inline constexpr std::string_view WorldVertex = R"(
uniform mat4 viewProjection;
uniform float swollen;  // only for outlines,
uniform vec3 nearer;    // whose depth is that of another place
out vec3 worldPosition;
out vec3 worldNormal;
out vec4 vertexColor;
out vec2 textureAt;
out vec3 emission;

void main() {
  Place(worldPosition, worldNormal);
  vertexColor = color * tint;
  textureAt = uvRect.xy + uv * uvRect.zw;
  emission = glow.rgb;
  gl_Position = viewProjection * vec4(worldPosition, 1.0);
  if (swollen > 0.0) {
    worldPosition += normalize(worldNormal) * swollen;
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
    vec4 there = viewProjection * vec4(worldPosition + nearer, 1.0);
    gl_Position.z = there.z / there.w * gl_Position.w;
  }
}
)";

// Light and tone, shared by the world and its background.
inline constexpr std::string_view Tone = R"(
uniform vec3 horizon, zenith;

vec3 ToLinear(vec3 c) { return c * c * (c * 0.305306 + 0.682171) + c * 0.012523; }

// Softly bends bright light to white, lifts the colours a little, and hides banding.
vec3 ToScreen(vec3 c) {
  c = c * (1.0 + c * 0.11) / (1.0 + c * 0.42);
  float grey = dot(c, vec3(0.2126, 0.7152, 0.0722));
  c = max(mix(vec3(grey), c, 1.12), 0.0);
  c = pow(c, vec3(1.0 / 2.2));
  float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  return c + (noise - 0.5) / 255.0;
}
)";

// Needs Tone in front of it. Pictures come multiplied by alpha, so the colour is divided back
// before lighting, with a floor against division by zero, and multiplied again at the end.
// Reaching counts everything outside its map as lit and fades over the outer twelfth, so the map's
// border doesn't show. The start of a shadow lookup moves off the surface by 0.8 texels in full
// sun and 3 where light grazes. Fog starting at 20 with length 50 gives 0.5 at distance 45,
// squared to 0.25; added light fades to black, since horizon colour would brighten what is behind.
inline constexpr std::string_view WorldFragment = R"(
in vec3 worldPosition;
in vec3 worldNormal;
in vec4 vertexColor;
in vec2 textureAt;
in vec3 emission;
out vec4 result;

uniform sampler2D picture;
uniform highp sampler2DShadow shadows;
uniform highp sampler2DShadow covers;  // what keeps the sky's light off
uniform mat4 toShadow, toCover;
uniform float shadowTexel;    // in the world
uniform vec3 eye, toSun, sun, sky, ground;
uniform vec2 fog;             // start, 1 / length
uniform vec4 surface;         // has a picture, lit, gloss, adds light
uniform vec4 flatColor;       // alone, unless it is clear

// How much of the light from the map's direction reaches a place, with soft edges.
float Reaching(highp sampler2DShadow map, mat4 toMap, vec3 start, float spacing) {
  vec3 at = (toMap * vec4(start, 1.0)).xyz;
  vec2 fromEdge = min(at.xy, 1.0 - at.xy);
  float inside = clamp(min(fromEdge.x, fromEdge.y) * 12.0, 0.0, 1.0);
  if (inside <= 0.0) return 1.0;
  vec2 texel = spacing / vec2(textureSize(map, 0));
  // Turned a little, so that no edge falls between the samples.
  float light = texture(map, vec3(at.xy + vec2(-0.35, -0.65) * texel, at.z)) +
                texture(map, vec3(at.xy + vec2(0.65, -0.35) * texel, at.z)) +
                texture(map, vec3(at.xy + vec2(0.35, 0.65) * texel, at.z)) +
                texture(map, vec3(at.xy + vec2(-0.65, 0.35) * texel, at.z));
  return mix(1.0, light / 4.0, inside);
}

void main() {
  if (flatColor.a > 0.0) {
    result = flatColor;
    return;
  }
  vec4 color = vertexColor;
  if (surface.x > 0.5) {
    vec4 texel = texture(picture, textureAt);
    color *= vec4(texel.rgb / max(texel.a, 0.004), texel.a);
  }
  vec3 albedo = ToLinear(color.rgb);
  vec3 light = vec3(1.0);
  vec3 shine = vec3(0.0);
  if (surface.y > 0.5) {
    vec3 normal = normalize(gl_FrontFacing ? worldNormal : -worldNormal);
    vec3 toEye = normalize(eye - worldPosition);
    float facing = dot(normal, toSun);
    // Off the surface, further where light grazes it: a surface must not shade itself.
    vec3 start = worldPosition + normal * shadowTexel * (0.8 + 2.2 * (1.0 - facing));
    float sunlit = facing > 0.0 ? Reaching(shadows, toShadow, start, 1.6) * facing : 0.0;
    float open = Reaching(covers, toCover, worldPosition + normal * 0.12 + vec3(0.0, 0.06, 0.0), 1.7);
    light = mix(ground, sky, 0.5 + 0.5 * normal.y) * mix(0.45, 1.0, open) + sun * sunlit;
    float rim = pow(1.0 - max(dot(normal, toEye), 0.0), 4.0);
    float glint = pow(max(dot(normal, normalize(toSun + toEye)), 0.0), 48.0);
    shine = surface.z * (sky * rim * 0.9 + sun * glint * sunlit * 0.8);
  }
  vec3 lit = albedo * light + shine + emission;
  float far = clamp((distance(eye, worldPosition) - fog.x) * fog.y, 0.0, 1.0);
  lit = mix(lit, surface.w > 0.5 ? vec3(0.0) : ToLinear(horizon), far * far);
  // Light is added to what is behind, everything else covers it.
  result = vec4(ToScreen(lit) * color.a, surface.w > 0.5 ? 0.0 : color.a);
}
)";

// Goes through the same Place as the world, so that a shadow follows the bones and instances of
// its mesh. It too needs PlaceVertex in front of it. The normal is worked out only because Place
// returns it.
inline constexpr std::string_view ShadowVertex = R"(
uniform mat4 viewProjection;
void main() {
  vec3 worldPosition, worldNormal;
  Place(worldPosition, worldNormal);
  gl_Position = viewProjection * vec4(worldPosition, 1.0);
}
)";
// Writes no colour; the depth comes from the position alone, without any code here.
inline constexpr std::string_view ShadowFragment = "void main() {}\n";

// Makes one triangle that covers the whole screen from the vertex number alone, without any
// buffer: 0, 1 and 2 give (-1, -1), (3, -1) and (-1, 3). Its depth lies in the middle of the
// range, not at the far end, so the order of drawing or the depth settings must keep it behind the
// world.
inline constexpr std::string_view BackgroundVertex = R"(
out vec2 at;
void main() {
  at = vec2((gl_VertexID & 1) * 4 - 1, (gl_VertexID & 2) * 2 - 1);
  gl_Position = vec4(at, 0.0, 1.0);
}
)";
// Needs Tone in front of it. The direction is normalized for each pixel, as its length varies
// across the screen, and its height picks the colour: 0 and below is pure horizon, 0.3 is halfway,
// 0.6 and above is pure zenith. The world's fog ends in the same horizon colour through the same
// ToScreen, so far things melt into it.
inline constexpr std::string_view BackgroundFragment = R"(
in vec2 at;
out vec4 result;
uniform vec3 forward, right, up;  // right and up reach to the screen's edge

void main() {
  float height = normalize(forward + right * at.x + up * at.y).y;
  vec3 color = mix(ToLinear(horizon), ToLinear(zenith), smoothstep(0.0, 0.6, height));
  result = vec4(ToScreen(color), 1.0);
}
)";

// Hands the place on unchanged besides moving it to the screen, because the fragment clips in the
// canvas's own units. The half size and the shape are flat: they are taken from one corner of a
// triangle and not blended, so all its corners should carry the same values.
inline constexpr std::string_view CanvasVertex = R"(
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec2 local;
layout(location = 3) in vec2 halfSize;
layout(location = 4) in vec4 shape;  // radius or glyph edge, softness, stroke, kind
layout(location = 5) in vec4 color;
uniform mat4 toScreen;
out vec2 canvasAt, textureAt, boxAt;
flat out vec2 boxHalf;
flat out vec4 boxShape;
out vec4 boxColor;

void main() {
  canvasAt = place;
  textureAt = uv;
  boxAt = local;
  boxHalf = halfSize;
  boxShape = shape;
  boxColor = color;
  gl_Position = toScreen * vec4(place, 0.0, 1.0);
}
)";
// The derivatives and the picture are read before discard, since they are undefined once
// neighbouring pixels part ways. A kind above 1.5 is a glyph, whose alpha is compared with the
// edge in shape.x; above 0.5 the picture tints the box. A negative half size skips the edges.
// Otherwise the distance to a rounded box decides: with half size (10, 5) and radius 2, the point
// (10, 0) gives q = (2, -3) and distance 0, so it is half covered. A stroke of 2 keeps the band
// from that edge to 2 inside it. The result is multiplied by alpha.
inline constexpr std::string_view CanvasFragment = R"(
in vec2 canvasAt, textureAt, boxAt;
flat in vec2 boxHalf;
flat in vec4 boxShape;
in vec4 boxColor;
out vec4 result;
uniform sampler2D picture;
uniform vec4 clip;  // left, bottom, right, top

void main() {
  vec4 texel = texture(picture, textureAt);
  float distancePerPixel = fwidth(texel.a);
  vec2 boxPerPixel = vec2(length(vec2(dFdx(boxAt.x), dFdy(boxAt.x))),
                          length(vec2(dFdx(boxAt.y), dFdy(boxAt.y))));
  if (canvasAt.x < clip.x || canvasAt.y < clip.y || canvasAt.x > clip.z || canvasAt.y > clip.w) discard;

  vec4 color = vec4(boxColor.rgb * boxColor.a, boxColor.a);
  if (boxShape.w > 1.5) {
    float soft = max(distancePerPixel * 0.7, boxShape.y * 0.5);
    color *= smoothstep(boxShape.x - soft, boxShape.x + soft, texel.a);
  } else {
    if (boxShape.w > 0.5) color *= texel;
    if (boxHalf.x >= 0.0) {
      vec2 q = abs(boxAt) - boxHalf + boxShape.x;
      float outside = length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - boxShape.x;
      if (boxShape.z > 0.0) outside = abs(outside + boxShape.z * 0.5) - boxShape.z * 0.5;
      float width = max(max(boxPerPixel.x, boxPerPixel.y), boxShape.y);
      float inside = clamp(0.5 - outside / width, 0.0, 1.0);
      color *= boxShape.y > 0.0 ? inside * inside * (3.0 - 2.0 * inside) : inside;
    }
  }
  result = color;
}
)";

}  // namespace engine::shaders
