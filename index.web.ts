import './src/main'
