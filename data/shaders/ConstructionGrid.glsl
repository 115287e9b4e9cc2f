// The cells of the home as rounded tiles with milk lines between them. Each texture has a pixel a cell, black where it
// is marked.
uniform sampler2D _MarkedGridCells, _HighlightedGridCellsValid, _HighlightedGridCellsInvalid;
uniform vec4 marked, valid, invalid;

void Paint(inout Skin skin) {
  vec2 cells = skin.place * vec2(textureSize(_MarkedGridCells, 0));
  vec2 fromMiddle = abs(fract(cells) - .5);
  float pixel = fwidth(cells.x);
  float line = smoothstep(.485 - pixel, .485, max(fromMiddle.x, fromMiddle.y));
  float tile = smoothstep(.12, .12 - pixel, length(max(fromMiddle - .34, 0.)));

  vec4 fill = mix(marked, vec4(skin.color.rgb, 0), texture(_MarkedGridCells, skin.place).r);
  fill = mix(valid, fill, texture(_HighlightedGridCellsValid, skin.place).r);
  fill = mix(invalid, fill, texture(_HighlightedGridCellsInvalid, skin.place).r);
  skin.color = mix(vec4(skin.color.rgb, skin.color.a * line), fill, tile);
}
