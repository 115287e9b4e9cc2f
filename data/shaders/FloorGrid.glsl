// The cells of a floor as soft tiles with ink lines between them. PlacementOverlay.h says what their pixels mean.
uniform sampler2D cells;

void Paint(inout Skin skin) {
  vec2 place = skin.place * vec2(textureSize(cells, 0)), blur = fwidth(place);
  vec2 fromMiddle = abs(fract(place) - .5);
  vec3 cell = texture(cells, skin.place).rgb;

  vec2 lines = smoothstep(.48 - blur, .48 + blur, fromMiddle);
  vec4 grid = vec4(.36, .22, .3, .45 * max(lines.x, lines.y));

  vec4 blocked = vec4(.89, .33, .3, cell.g > .5 ? .9 : .55), fitting = vec4(.3, .78, .5, .85);
  vec4 tile = cell.r > .5 ? blocked : cell.g > .5 ? fitting : vec4(.62, .47, .85, .65);
  float outside = length(max(fromMiddle - .3, 0.)) - .15, edge = length(blur) * .5;
  skin.color = mix(grid, tile, max(cell.r, max(cell.g, cell.b)) * (1. - smoothstep(-edge, edge, outside)));
}
