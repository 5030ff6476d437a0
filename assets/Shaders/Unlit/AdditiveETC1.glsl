#pragma like Unlit/BlendVertexETC1
#pragma blend add
